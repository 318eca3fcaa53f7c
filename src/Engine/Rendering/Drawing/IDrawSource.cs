using Engine.Rendering.Views;

namespace Engine.Rendering.Drawing;

/// <summary>Something that adds draws of its own to the cameras' pictures, such as the canvases of the user interface.</summary>
public interface IDrawSource
{
    /// <summary>Adds what a camera should draw now.</summary>
    /// <param name="camera">None for the overlay on top of the finished screen; positions are then in its pixels.</param>
    void Draw(Camera? camera, DrawList list);
}
