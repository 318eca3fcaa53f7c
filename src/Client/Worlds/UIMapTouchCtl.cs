using Client.Worlds.Ground;
using Engine.Device;
using Engine.Input;
using Engine.UI;

namespace Client.Worlds;

/// <summary>A map that one finger moves and two zoom, and that never leaves its frame.</summary>
/// <remarks>The pivot of the map's rectangle is its lower left corner.</remarks>
[ForScripts]
[Unread("_ScaleOffset")]
public sealed class UIMapTouchCtl : ScriptComponent
{
    private const float TargetAspect = 16f / 9f;

    /// <summary>Looking for a point never takes more steps than this.</summary>
    private const int MostProbes = 1000;

    private const float SmallestDistance = 0.001f; // metres

    /// <summary>The map.</summary>
    public RectTransform? m_rectTrans;

    /// <summary>How much two fingers zoom.</summary>
    public float scaleFactor = 1f;

    public float scaleMax = 2f;
    public float scaleMin = 0.75f;

    /// <summary>The map only moves when it is larger than this.</summary>
    public float moveScaleMin = 1f;

    public float scaleDefault = 0.75f;

    /// <summary>Kept for the scripts, as are the next two.</summary>
    public float IgnoreScaleOffset;

    public float moveFactor;
    public float IgnoreMoveOffset;

    /// <summary>Where the moving finger was last.</summary>
    public Vector2 _dragBeginPos;

    /// <summary>The largest area of 16 to 9 that fits the screen.</summary>
    public float m_targetW, m_targetH;

    /// <summary>How far the map has been moved.</summary>
    public Vector2 _MoveOffset;

    public float _CurrScale = 0.8f;

    /// <summary>1 if the last search has found a point, which then is in the next three.</summary>
    public int _bFind;

    public float _posX, _posY, _posZ;

    /// <summary>What keeps the middle of the map in place at the current size.</summary>
    public Vector2 _ScaleOffset { get; private set; }

    private Vector2 MapSize => m_rectTrans.Exists() ? m_rectTrans.Rect.Size : Vector2.Zero;

    public override void OnCreate()
    {
        m_rectTrans = Transform as RectTransform;
        m_targetW = MathF.Min(Screen.Width, Screen.Height * TargetAspect);
        m_targetH = MathF.Min(Screen.Height, Screen.Width / TargetAspect);
    }

    public override void OnStart() => UpdateRect(scaleDefault, default);

    public override void OnFrame()
    {
        if (!DeviceInfo.IsMobile && UserInput.TouchCount == 0)
        {
            UpdateRect(_CurrScale, default);
            return;
        }
        Touch? first = null, second = null; // in the order in which the fingers came down
        foreach (Touch touch in UserInput.Touches)
        {
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
                continue;
            if (first is null)
                first = touch;
            else
                second ??= touch;
        }
        if (first is { } one && second is { } other)
            Zoom(one, other);
        else if (first is { } only)
            Move(only);
    }

    /// <summary>Shows the map at a size, as far as it may go, and where it has been moved to.</summary>
    /// <param name="scale">1 is the map's own size.</param>
    /// <param name="unused">Scripts pass it.</param>
    public void UpdateRect(float scale, Vector2 unused)
    {
        if (!m_rectTrans.Exists())
            return;
        _CurrScale = Limit(scale);
        _ScaleOffset = GetScaleOffset(_CurrScale);
        _MoveOffset = AdjustMoveOffset(_CurrScale, _MoveOffset.X, _MoveOffset.Y);
        m_rectTrans.LocalScale = new(_CurrScale);
        m_rectTrans.AnchoredPosition = _ScaleOffset + _MoveOffset;
    }

    /// <summary>The size after two fingers have moved from one distance to another.</summary>
    public float GetChangeScale(float scale, float previousDistance, float newDistance)
        => previousDistance == 0f ? scale : Limit((newDistance - previousDistance) * scaleFactor / previousDistance + scale);

    public Vector2 GetScaleOffset(float scale) => -(Limit(scale) - 1f) * MapSize / 2f;

    /// <summary>How far the map can be moved to each side.</summary>
    public Vector2 GetMaxMoveOffset(float scale) => scale > moveScaleMin ? (scale - 1f) * MapSize / 2f : Vector2.Zero;

    public Vector2 AdjustMoveOffset(float scale, float x, float y)
    {
        Vector2 most = Vector2.Max(GetMaxMoveOffset(scale), Vector2.Zero);
        return Vector2.Clamp(new(x, y), -most, most);
    }

    /// <summary>How far the map has to be moved to show one of its points in the middle.</summary>
    public Vector2 SetOffsetCenter(Vector2 point, float scale)
    {
        Vector2 displacement = (MapSize / 2f - point) * scale;
        return AdjustMoveOffset(scale, displacement.X, displacement.Y);
    }

    /// <summary>Looks for the last point that one can walk to straight on the way to another.</summary>
    public void QueryNearPos(Vector3 from, Vector3 to) => SetFound(IsReached(from, to, out Vector3 hit) ? hit : null);

    /// <summary>The same step by step over ground that goes up and down, a third of the distance each.</summary>
    public void QueryNearPosWithTest(Vector3 from, Vector3 to, float distance)
    {
        Vector3 step = new Vector3(to.X - from.X, 0f, to.Z - from.Z).Normalized() * distance / 3f, probe = from;
        Vector3? best = null;
        for (int i = 0; i < MostProbes; i++)
        {
            probe += step;
            probe.Y = GroundProbe.GetNavMeshHeight(probe);
            if (!IsReached(from, probe, out Vector3 hit) || hit == best) // at a wall all further probes end at the same point
                break;
            best = hit;
        }
        SetFound(best);
    }

    private static bool IsReached(Vector3 from, Vector3 to, out Vector3 hit)
    {
        NavNative.RayTest(from, to, out hit);
        bool isElsewhere = MathF.Abs(hit.X - from.X) + MathF.Abs(hit.Z - from.Z) > SmallestDistance; // the ground's height alone is no way
        return isElsewhere && NavNative.IsValidPoint(hit.X, hit.Y, hit.Z);
    }

    private void SetFound(Vector3? point)
    {
        _bFind = point is null ? 0 : 1;
        if (point is { } found)
            (_posX, _posY, _posZ) = (found.X, found.Y, found.Z);
    }

    private float Limit(float scale) => MathF.Max(MathF.Min(scale, scaleMax), scaleMin);

    private void Zoom(Touch first, Touch second)
    {
        float before = Vector2.Distance(first.Position - first.Movement, second.Position - second.Movement);
        UpdateRect(GetChangeScale(_CurrScale, before, Vector2.Distance(first.Position, second.Position)), default);
    }

    private void Move(Touch touch)
    {
        _dragBeginPos = touch.Position;
        if (touch.Movement == Vector2.Zero || !m_rectTrans.Exists() || m_rectTrans.LocalScale.X <= moveScaleMin)
            return;
        _MoveOffset += touch.Movement;
        UpdateRect(_CurrScale, default);
    }
}
