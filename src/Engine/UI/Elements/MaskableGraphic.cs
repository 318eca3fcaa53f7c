namespace Engine.UI.Elements;

/// <summary>A graphic that masks above it cut off.</summary>
[ForScripts]
public abstract class MaskableGraphic : Graphic;
