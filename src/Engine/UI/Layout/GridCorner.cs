namespace Engine.UI.Layout;

/// <summary>The corner in which a grid places its first child.</summary>
public enum GridCorner
{
    UpperLeft,
    UpperRight,
    LowerLeft,
    LowerRight,
}
