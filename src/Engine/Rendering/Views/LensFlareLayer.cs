namespace Engine.Rendering.Views;

/// <summary>Marks a camera that may show the sun's reflections in its lens; drawing makes no use of it.</summary>
[ForScripts]
public sealed class LensFlareLayer : Behaviour;
