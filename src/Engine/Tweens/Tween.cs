namespace Engine.Tweens;

/// <summary>Interpolates a value of an object to another one over some time. It starts by itself, with the next frame.</summary>
/// <remarks>
/// When its target is destroyed, a tween ends without a word but <see cref="Killed"/>. Each event has one place for a
/// callback: setting it replaces the earlier one.
/// </remarks>
[ForScripts]
public partial class Tween
{
    private readonly Func<Vector4>? _read;
    private readonly Action<Vector4>? _write;
    private readonly Func<float, Vector4>? _path;
    private readonly Vector4 _end;
    private readonly double _seconds;

    private Vector4 _firstStart, _start, _change;
    private bool _hasChange, _hasStart, _isStarted, _isPlayed, _isComplete;
    private double _position; // seconds since the first cycle began; below 0 during the delay
    private int _cyclesDone;

    /// <summary>A tween of any value, packed into a vector.</summary>
    /// <param name="target">The tween ends with this object.</param>
    /// <param name="read">Gives the value that the tween starts from, when it starts.</param>
    /// <param name="write">Takes the value of each frame.</param>
    /// <param name="seconds">The length of one cycle.</param>
    /// <param name="path">What is added on the way, by the eased fraction of a cycle; none for a straight way.</param>
    public Tween(EngineObject target, Func<Vector4> read, Action<Vector4> write, Vector4 end, float seconds,
        Func<float, Vector4>? path = null)
        : this(target is null ? throw new ArgumentNullException(nameof(target)) : seconds) // scripts pass what they have
    {
        Target = target;
        _read = read;
        _write = write;
        _end = end;
        _path = path;
    }

    private protected Tween(float seconds)
    {
        _seconds = float.IsFinite(seconds) ? Math.Max(seconds, 0f) : 0f;
        World.Current.System<TweenSystem>().Add(this);
    }

    /// <summary>The object whose value changes; none for a sequence.</summary>
    public EngineObject? Target { get; }

    /// <summary>A name to find it by among the tweens of a <see cref="TweenAnimation"/>.</summary>
    public string Id { get; set; } = "";

    public Ease Ease { get; set; }

    /// <summary>How many cycles to run; below 0 without end.</summary>
    public int Loops { get; set; } = 1;

    public LoopKind LoopKind { get; set; }

    /// <summary>Whether the end value counts from the start value. Set it before the tween starts.</summary>
    public bool IsRelative { get; set; }

    /// <summary>Seconds before the first cycle. Set it before the tween starts.</summary>
    public float Delay { get; set => _position = -(field = Math.Max(value, 0f)); }

    /// <summary>False once it has ended, was killed, or its target is gone.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPaused { get; private set; }

    /// <summary>The seconds of one cycle.</summary>
    public virtual float Seconds => (float)_seconds;

    /// <summary>Runs when the first cycle begins.</summary>
    public Action? Started { get; set; }

    /// <summary>Runs when the tween begins to play, for the first time and after each pause.</summary>
    public Action? Played { get; set; }

    /// <summary>Runs after each change of the value.</summary>
    public Action? Updated { get; set; }

    /// <summary>Runs at the end of each cycle.</summary>
    public Action? StepCompleted { get; set; }

    /// <summary>Runs at the end of the last cycle.</summary>
    public Action? Completed { get; set; }

    public Action? Rewound { get; set; }

    /// <summary>Runs when the tween is over for good, whatever ended it.</summary>
    public Action? Killed { get; set; }

    /// <summary>A tween of a sequence is run by it.</summary>
    internal bool IsInSequence { get; set; }

    /// <summary>Whether it doesn't start yet.</summary>
    internal virtual bool IsWaiting => false;

    private double TotalSeconds => Loops < 0 ? double.PositiveInfinity : Seconds * (double)Math.Max(Loops, 1);

    public void Pause() => IsPaused = true;

    /// <summary>Goes on after a pause.</summary>
    public void Play()
    {
        if (!IsPaused)
            return;
        IsPaused = false;
        _isPlayed = false;
    }

    /// <summary>Goes back to the start value and waits there for <see cref="Play"/>.</summary>
    public void Rewind()
    {
        if (!IsAlive || IsGoneWithTarget())
            return;
        Reset();
        IsPaused = true;
        Call(Rewound);
    }

    /// <summary>Ends the tween where it is.</summary>
    public virtual void Kill()
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        Call(Killed);
        Started = Played = Updated = StepCompleted = Completed = Rewound = Killed = null; // they may mention this tween
    }

    /// <summary>Runs the tween for some time.</summary>
    internal void Advance(float seconds)
    {
        if (IsPaused || !IsAlive || IsWaiting || (seconds <= 0f && _isStarted))
            return;
        if (IsGoneWithTarget())
        {
            Kill();
            return;
        }
        if (!_isPlayed)
        {
            _isPlayed = true;
            Call(Played);
        }
        double position = _position + seconds;
        if (position >= 0)
            Seek(position);
        else
            _position = position;
        if (_isComplete)
            Kill();
    }

    /// <summary>Shows the moment that lies some seconds after the beginning of the first cycle.</summary>
    internal void Seek(double position)
    {
        if (!IsAlive || IsGoneWithTarget())
            return;
        if (!_isStarted)
        {
            _isStarted = true;
            Call(Started);
        }

        double length = Seconds;
        bool isComplete = length <= 0 || position >= TotalSeconds;
        int cyclesDone = isComplete ? Math.Max(Loops, 1) : (int)(position / length);
        int cycle = isComplete ? cyclesDone - 1 : cyclesDone;
        _position = position;
        try
        {
            ReadStart();
            Show(cycle, isComplete ? 1f : (float)(position / length - cycle));
        }
        catch (Exception error)
        {
            Log.Exception(error, Target);
            Kill();
            return;
        }
        Call(Updated);
        for (int done = _cyclesDone; done < cyclesDone && IsAlive; done++)
            Call(StepCompleted);
        _cyclesDone = cyclesDone;
        bool wasComplete = _isComplete;
        _isComplete = isComplete;
        if (isComplete && !wasComplete && IsAlive)
            Call(Completed);
    }

    /// <summary>Puts the start value back, without a word.</summary>
    internal virtual void Reset()
    {
        _position = -Delay;
        _cyclesDone = 0;
        _isComplete = _isPlayed = false;
        if (!_hasChange || IsGoneWithTarget())
            return;
        _start = _firstStart;
        _write!(_start);
    }

    /// <summary>Makes the next run go the same way again, from where the value stands by then.</summary>
    internal virtual void ContinueFromHere()
    {
        _position = 0;
        _cyclesDone = 0;
        _isComplete = _hasStart = false;
    }

    internal virtual bool IsGoneWithTarget() => Target is not null && !Target.Exists();

    /// <summary>Writes the value for a moment of a cycle.</summary>
    private protected virtual void Show(int cycle, float time)
    {
        if (LoopKind == LoopKind.Yoyo && cycle % 2 == 1)
            time = 1f - time;
        float eased = Easing.Apply(Ease == Ease.Default ? Ease.OutQuad : Ease, time);
        float cyclesDone = LoopKind == LoopKind.Incremental ? cycle : 0;
        Vector4 value = _start + _change * (cyclesDone + eased);
        if (_path is not null)
            value += _path(eased);
        _write!(value);
    }

    private protected void Call(Action? callback)
    {
        if (callback is not null)
            Guard.Run(callback, Target);
    }

    private void ReadStart()
    {
        if (_hasStart || _read is null)
            return;
        _hasStart = true;
        _start = _read();
        if (_hasChange)
            return;
        _hasChange = true;
        _firstStart = _start;
        _change = IsRelative ? _end : _end - _start;
    }
}
