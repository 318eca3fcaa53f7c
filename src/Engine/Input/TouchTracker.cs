using System.Runtime.InteropServices;

namespace Engine.Input;

/// <summary>Turns touch events into the touches of each frame.</summary>
internal sealed class TouchTracker
{
    /// <summary>What a device may never use as the number of a finger.</summary>
    public const long Mouse = long.MinValue;

    private const float TapSeconds = 0.35f;
    private const float TapPixels = 20f;

    private readonly List<Touch> _touches = [];
    private readonly List<long> _devices = []; // the device's finger numbers, in the order of _touches
    private Vector2 _lastTapPosition;
    private double _lastTapTime = double.NegativeInfinity;
    private int _lastTapCount;

    public ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(_touches);

    /// <summary>Drops the touches that were over and stops the others.</summary>
    public void BeginFrame(float seconds)
    {
        for (int i = _touches.Count - 1; i >= 0; i--)
        {
            if (_touches[i].Phase is TouchPhase.Ended or TouchPhase.Cancelled)
            {
                _touches.RemoveAt(i);
                _devices.RemoveAt(i);
            }
            else
                _touches[i] = _touches[i] with { Phase = TouchPhase.Stationary, Movement = Vector2.Zero, FrameTime = seconds };
        }
    }

    /// <summary>Whether this finger came down or went up in this frame: a touch needs a frame for each.</summary>
    public bool IsBusy(long device) => Find(device) is { } index && _touches[index].Phase is not (TouchPhase.Moved or TouchPhase.Stationary);

    public void Begin(long device, Vector2 position, double time)
    {
        if (Find(device) is not null)
            return;
        bool isAnotherTap = time - _lastTapTime <= TapSeconds && Vector2.Distance(position, _lastTapPosition) <= TapPixels;
        _lastTapCount = isAnotherTap ? _lastTapCount + 1 : 1;
        _lastTapTime = time;
        _lastTapPosition = position;
        _devices.Add(device);
        _touches.Add(new Touch(FreeFingerId(), TouchPhase.Began, position, Vector2.Zero, 0f, _lastTapCount, device == Mouse));
    }

    public void Move(long device, Vector2 position)
    {
        if (Find(device) is not { } index || _touches[index].Position == position)
            return;
        Touch touch = _touches[index];
        _touches[index] = touch with
        {
            Phase = touch.Phase is TouchPhase.Stationary ? TouchPhase.Moved : touch.Phase,
            Movement = touch.Movement + position - touch.Position,
            Position = position,
        };
    }

    public void End(long device, TouchPhase phase)
    {
        if (Find(device) is { } index)
            _touches[index] = _touches[index] with { Phase = phase };
    }

    public void CancelAll()
    {
        for (int i = 0; i < _touches.Count; i++)
            _touches[i] = _touches[i] with { Phase = TouchPhase.Cancelled };
    }

    private int? Find(long device)
    {
        int index = _devices.IndexOf(device);
        return index < 0 ? null : index;
    }

    private int FreeFingerId()
    {
        int id = 0;
        while (_touches.Exists(touch => touch.FingerId == id))
            id++;
        return id;
    }
}
