/*
 * Names the parent's edge that RectTransform.SetInsetAndSize holds a rectangle to.
 */
namespace Engine.UI;

public enum RectEdge
{
    Left,
    Right,
    Top,
    Bottom,
}
