namespace Engine.Tweens;

/// <summary>Tweens, pauses and calls that run one after the other; itself a tween.</summary>
[ForScripts]
public sealed class TweenSequence : Tween
{
    private readonly List<Step> _steps = [];
    private double _length, _time;
    private int _cycle;

    public TweenSequence() : base(0f) { }

    public override float Seconds => (float)_length;

    /// <remarks>A script may fill it some frames after making it. Nothing to wait for is only what somebody wants to hear the end of.</remarks>
    internal override bool IsWaiting => _steps.Count == 0 && _length == 0 && Completed is null;

    /// <summary>Adds a tween at the end. It belongs to the sequence from then on.</summary>
    public TweenSequence Append(Tween tween)
    {
        if (tween.IsInSequence || (tween is TweenSequence other && other.Holds(this)))
            throw new ArgumentException("the tween is part of a sequence already", nameof(tween));
        if (tween.Loops < 0)
            tween.Loops = 1; // whatever follows would never run
        tween.IsInSequence = true;
        AppendPause(tween.Delay);
        tween.Delay = 0f;
        _steps.Add(new(tween, null, _length, _length += tween.Seconds * (double)Math.Max(tween.Loops, 1)));
        return this;
    }

    public TweenSequence AppendPause(float seconds)
    {
        _length += Math.Max(seconds, 0f);
        return this;
    }

    public TweenSequence AppendCall(Action call)
    {
        _steps.Add(new(null, call, _length, _length));
        return this;
    }

    internal override void Reset()
    {
        base.Reset();
        _cycle = 0;
        ResetSteps();
    }

    internal override void ContinueFromHere()
    {
        base.ContinueFromHere();
        _cycle = 0;
        ContinueStepsFromHere();
    }

    public override void Kill()
    {
        if (!IsAlive)
            return;
        base.Kill();
        foreach (Step step in _steps)
            step.Tween?.Kill();
        _steps.Clear();
    }

    /// <summary>Over with the last object that it moves: its calls are about those objects.</summary>
    internal override bool IsGoneWithTarget()
        => _steps.Exists(static step => step.Tween is not null)
            && _steps.TrueForAll(static step => step.Tween?.IsGoneWithTarget() ?? true);

    private protected override void Show(int cycle, float time)
    {
        for (; _cycle < cycle; _cycle++)
        {
            RunTo(IsBackward(_cycle) ? 0 : _length);
            if (LoopKind == LoopKind.Restart)
                ResetSteps();
            else if (LoopKind == LoopKind.Incremental)
                ContinueStepsFromHere();
        }
        float eased = Easing.Apply(Ease, time);
        RunTo((IsBackward(cycle) ? 1f - eased : eased) * _length);
    }

    private bool Holds(TweenSequence other) => other == this || _steps.Exists(step => step.Tween is TweenSequence inner && inner.Holds(other));

    private bool IsBackward(int cycle) => LoopKind == LoopKind.Yoyo && cycle % 2 == 1;

    /// <summary>Runs the steps between the last moment and this one, in the order in which they come.</summary>
    private void RunTo(double time)
    {
        bool isForward = time >= _time;
        _time = time;
        if (isForward)
        {
            for (int i = 0; i < _steps.Count && IsAlive; i++)
            {
                Step step = _steps[i];
                if (step.IsDone || step.Start > time)
                    continue;
                step.HasBegun = true;
                step.IsDone = time >= step.End;
                Run(step, time);
            }
            return;
        }
        for (int i = _steps.Count - 1; i >= 0 && IsAlive; i--)
        {
            Step step = _steps[i];
            if (!step.HasBegun || (time >= step.End && time > 0))
                continue;
            step.HasBegun = time > step.Start;
            step.IsDone = false;
            Run(step, time);
        }
    }

    private void Run(Step step, double time)
    {
        if (step.Tween is { } tween)
            tween.Seek(Math.Clamp(time, step.Start, step.End) - step.Start);
        else
            Call(step.Call);
    }

    private void ResetSteps()
    {
        _time = 0;
        for (int i = _steps.Count - 1; i >= 0; i--) // backwards: the first tween of a value knows where it began
        {
            Step step = _steps[i];
            if (step.HasBegun)
                step.Tween?.Reset();
            step.HasBegun = step.IsDone = false;
        }
    }

    private void ContinueStepsFromHere()
    {
        _time = 0;
        foreach (Step step in _steps)
        {
            step.Tween?.ContinueFromHere();
            step.HasBegun = step.IsDone = false;
        }
    }

    /// <summary>A tween or a call with its place in the sequence, in seconds.</summary>
    private sealed record Step(Tween? Tween, Action? Call, double Start, double End)
    {
        public bool HasBegun { get; set; }

        public bool IsDone { get; set; }
    }
}
