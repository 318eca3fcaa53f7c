namespace Engine.UI.Canvases;

public enum ScaleMode
{
    /// <summary>One unit is always the same number of pixels.</summary>
    ConstantPixelSize,

    /// <summary>The canvas is about as large as its reference resolution on every screen.</summary>
    ScaleWithScreen,
}
