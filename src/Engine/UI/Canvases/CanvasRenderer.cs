namespace Engine.UI.Canvases;

/// <summary>Marks an object that is drawn on a canvas. Saved panels and scripts name it; graphics draw without it.</summary>
[ForScripts]
public sealed class CanvasRenderer : Component;
