namespace Engine.UI.Layout;

/// <summary>Sets the places or sizes of rectangles. Widths come before heights, parents before children.</summary>
public interface ILayoutController
{
    void SetLayoutHorizontal();

    void SetLayoutVertical();
}
