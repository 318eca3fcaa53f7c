namespace Engine.WKit.Widgets;

/// <summary>When a rectangle follows its anchors. All do when the screen has changed its size.</summary>
public enum AnchorTime
{
    EachFrame,
    Enabling,
    Start,
}
