namespace Engine.UI.Layout;

/// <summary>Along which axis a grid places its children first.</summary>
public enum GridAxis
{
    Horizontal,
    Vertical,
}
