namespace Engine.WKit.Widgets;

/// <summary>A point of a rectangle, row by row from the top.</summary>
public enum WKPivot
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}
