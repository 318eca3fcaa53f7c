namespace Engine.WKit.Widgets;

/// <summary>What one side of a rectangle hangs on.</summary>
[ForScripts]
public sealed class SideAnchor
{
    /// <summary>None: the side is free.</summary>
    public Transform? Target;

    /// <summary>The place on the target: 0 is its left or lower edge, 1 its right or upper one.</summary>
    public float Relative;

    /// <summary>Added to that place, in whole units.</summary>
    public int Absolute;
}
