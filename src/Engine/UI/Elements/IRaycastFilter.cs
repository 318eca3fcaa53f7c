using Engine.Rendering.Views;

namespace Engine.UI.Elements;

/// <summary>A component that lets pointers through in places, for its object and everything below it.</summary>
public interface IRaycastFilter
{
    /// <summary>Whether a point of the screen may hit.</summary>
    /// <param name="screenPoint">In pixels from the lower left corner.</param>
    /// <param name="camera">The camera that shows the canvas; none for one on top of everything.</param>
    bool IsRaycastValid(Vector2 screenPoint, Camera? camera);
}
