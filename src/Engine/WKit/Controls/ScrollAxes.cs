namespace Engine.WKit.Controls;

/// <summary>Where the contents of a scroll view can move to.</summary>
public enum ScrollAxes
{
    Horizontal = 0,
    Vertical = 1,
    Both = 2,
}
