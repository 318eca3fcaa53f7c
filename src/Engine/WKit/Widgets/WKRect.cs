using Engine.Rendering.Views;
using Engine.Scene.Saving;
using Engine.UI;
using Engine.WKit.Panels;

namespace Engine.WKit.Widgets;

/// <summary>An upright rectangle, the base of widgets and panels. Each of its sides may hang on another object.</summary>
[ForScripts]
public abstract class WKRect : ScriptComponent
{
    private int _anchoredIn = -1; // the frame

    [Saved]
    public SideAnchor LeftAnchor { get; set; } = new();

    [Saved]
    public SideAnchor RightAnchor { get; set; } = new() { Relative = 1f };

    [Saved]
    public SideAnchor BottomAnchor { get; set; } = new();

    [Saved]
    public SideAnchor TopAnchor { get; set; } = new() { Relative = 1f };

    [Saved]
    public AnchorTime AnchorTime { get; set; }

    public bool IsAnchored
        => LeftAnchor.Target.Exists() || RightAnchor.Target.Exists() || BottomAnchor.Target.Exists() || TopAnchor.Target.Exists();

    /// <summary>In this object's own space.</summary>
    public abstract Rect LocalRect { get; }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public Vector3[] LocalCorners
    {
        get
        {
            Rect rect = LocalRect;
            return [new(rect.Min, 0f), new(rect.XMin, rect.YMax, 0f), new(rect.Max, 0f), new(rect.XMax, rect.YMin, 0f)];
        }
    }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public Vector3[] WorldCorners => Array.ConvertAll(LocalCorners, Transform.TransformPoint);

    /// <summary>In the parent's space, as if this object were neither turned nor scaled.</summary>
    internal Rect OuterRect
    {
        get
        {
            Rect rect = LocalRect;
            Vector3 position = Transform.LocalPosition;
            return rect with { X = rect.X + position.X, Y = rect.Y + position.Y };
        }
    }

    public override void OnEnable()
    {
        if (AnchorTime != AnchorTime.Start)
            UpdateAnchors();
    }

    public override void OnStart() => UpdateAnchors();

    /// <summary>Places the rectangle where its anchors want it. Runs only for those that have some.</summary>
    public virtual void OnAnchor()
    {
        Rect old = OuterRect;
        Vector2 min = old.Min, max = old.Max;
        bool left = Follow(LeftAnchor, 0, ref min.X), right = Follow(RightAnchor, 0, ref max.X);
        bool bottom = Follow(BottomAnchor, 1, ref min.Y), top = Follow(TopAnchor, 1, ref max.Y);
        // With one side free, the rectangle keeps its size.
        if (left != right)
            (min.X, max.X) = left ? (min.X, min.X + old.Width) : (max.X - old.Width, max.X);
        if (bottom != top)
            (min.Y, max.Y) = bottom ? (min.Y, min.Y + old.Height) : (max.Y - old.Height, max.Y);
        Place(Rect.FromMinMax(min, Vector2.Max(min, max)));
    }

    /// <summary>Works out the anchors now.</summary>
    public void UpdateAnchors()
    {
        if (!IsAnchored)
            return;
        _anchoredIn = Clock.FrameCount;
        OnAnchor();
    }

    /// <summary>Gives the rectangle a lower left corner and a size in the parent's space; its anchors keep it there.</summary>
    public void SetRect(float x, float y, float width, float height)
    {
        Rect old = OuterRect;
        Place(new(x, y, MathF.Max(width, 0f), MathF.Max(height, 0f)));
        MoveAnchors(old);
    }

    /// <summary>Moves an object whose place is up to its anchors, by whole units.</summary>
    /// <returns>False for an object without anchors, which is left alone.</returns>
    public static bool TryMoveAnchored(Transform target, Vector3 displacement)
    {
        if (target.GetComponent<WKRect>() is not { IsAnchored: true } rect)
            return false;
        Rect old = rect.OuterRect;
        rect.SetRect(old.X + Whole(displacement.X), old.Y + Whole(displacement.Y), old.Width, old.Height);
        return true;
    }

    /// <summary>Finds the point of this rectangle's plane that a point of the screen shows, in this object's own space.</summary>
    internal bool TryGetLocalPoint(Vector2 screenPoint, Camera? camera, out Vector2 local)
    {
        bool isFound = RectTransform.TryGetWorldPoint(Transform, screenPoint, camera, out Vector3 world);
        local = isFound ? Transform.InverseTransformPoint(world).AsVector2() : default;
        return isFound;
    }

    /// <summary>The nearest whole unit, the higher one for halves.</summary>
    internal static float Whole(float value) => MathF.Floor(value + 0.5f);

    /// <summary>Follows the anchors in this frame's turn, unless something that hangs on this has had it done already.</summary>
    internal void TakeAnchorTurn() => TakeAnchorTurn(WKitSystem.Current.IsScreenNew, Clock.FrameCount);

    /// <summary>The same for many, which needn't all look at the clock.</summary>
    internal void TakeAnchorTurn(bool isScreenNew, int frame)
    {
        if ((isScreenNew || AnchorTime == AnchorTime.EachFrame) && _anchoredIn != frame)
            UpdateAnchors();
    }

    /// <summary>Gives the rectangle a place and a size in the parent's space.</summary>
    private protected abstract void Place(Rect rect);

    /// <summary>Has the anchors agree with a change that was made by hand.</summary>
    private protected void MoveAnchors(Rect old)
    {
        Rect now = OuterRect;
        Move(LeftAnchor, now.XMin - old.XMin);
        Move(RightAnchor, now.XMax - old.XMax);
        Move(BottomAnchor, now.YMin - old.YMin);
        Move(TopAnchor, now.YMax - old.YMax);
    }

    private static void Move(SideAnchor anchor, float distance)
    {
        if (anchor.Target.Exists())
            anchor.Absolute += (int)Whole(distance);
    }

    /// <summary>Takes a side to its anchor; false when it has none.</summary>
    /// <param name="axis">0 for left and right, 1 for bottom and top.</param>
    private bool Follow(SideAnchor anchor, int axis, ref float side)
    {
        if (!anchor.Target.Exists())
            return false;
        Vector3 point = anchor.Target.Position;
        if (anchor.Target.GameObject.GetComponent<WKRect>() is { } target)
        {
            if (target.IsActiveAndEnabled)
                target.TakeAnchorTurn();
            Rect rect = target.LocalRect;
            Vector2 position = axis == 0 ? new(anchor.Relative, 0.5f) : new(0.5f, anchor.Relative);
            point = target.Transform.TransformPoint(new(rect.Min + rect.Size * position, 0f));
        }
        side = (Transform.Parent?.InverseTransformPoint(point) ?? point)[axis] + anchor.Absolute;
        return true;
    }
}
