namespace Client.Diagnostics;

/// <summary>Counts frames over windows of at least one second.</summary>
internal sealed class FrameRateCounter : WorldSystem
{
    private float _start;
    private int _startFrame;

    /// <summary>Counts all frames of the game.</summary>
    public static FrameRateCounter OfGame => World.Current.System<FrameRateCounter>();

    public float PerSecond { get; private set; }

    /// <summary>Counts this frame. True when a window has ended and <see cref="PerSecond"/> is new.</summary>
    public bool Update()
    {
        float now = Clock.Time;
        if (_start != 0f && now < _start + 1f)
            return false;
        bool isFull = _start != 0f;
        if (isFull)
            PerSecond = (Clock.FrameCount - _startFrame) / (now - _start);
        _start = now;
        _startFrame = Clock.FrameCount;
        return isFull;
    }

    /// <summary>Begins a new window at the next frame.</summary>
    public void Restart() => _start = 0f;
}
