namespace Client.Fx.Shadows;

/// <summary>Sees the other players as flat shapes.</summary>
[ForScripts]
public sealed class CreateElsePlayerVertsShadow() : SilhouetteCamera("Players");
