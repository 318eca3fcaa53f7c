namespace Engine.UI.Canvases;

public enum CanvasMode
{
    /// <summary>On top of everything; one unit of the canvas's parent space is a pixel.</summary>
    Overlay,

    /// <summary>In front of a camera, filling its picture.</summary>
    Camera,

    /// <summary>A thing of the scene like any other.</summary>
    World,
}
