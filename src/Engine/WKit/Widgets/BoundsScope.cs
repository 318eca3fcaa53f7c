namespace Engine.WKit.Widgets;

/// <summary>Which objects count for the bounds of a tree of widgets.</summary>
public enum BoundsScope
{
    /// <summary>Those that are active in the scene.</summary>
    ActiveInHierarchy,

    /// <summary>Those whose own switch is on, also below an inactive parent.</summary>
    ActiveSelf,
}
