namespace Client.Fx.Shadows;

/// <summary>Sees the player as a flat shape.</summary>
[ForScripts]
public sealed class CreateHostPlayerVertsShadow() : SilhouetteCamera("HostPlayer");
