namespace Engine.Animation;

/// <summary>A clip as one player plays it: where it stands, how fast it runs and how much it counts.</summary>
[ForScripts]
public sealed class ClipState
{
    private double _time; // a float would stutter after some hours of a loop

    internal ClipState(AnimationClip clip, string name)
    {
        Clip = clip;
        Name = name;
    }

    public AnimationClip Clip { get; }

    public string Name { get; }

    /// <summary>1 is normal, 0 stands still, below 0 runs backwards.</summary>
    public float Speed { get; set; } = 1f;

    /// <summary>Higher layers cover lower ones.</summary>
    public int Layer { get; set; }

    /// <summary>How much the clip counts against the others, 0 to 1.</summary>
    public float Weight { get; set; } = 1f;

    public WrapMode WrapMode { get; set; }

    public ClipBlend BlendMode { get; set; }

    /// <summary>Whether the clip takes part in the pose.</summary>
    public bool Enabled { get; set; }

    public float Length => Clip.Length;

    /// <summary>Seconds played; in a loop it goes on growing.</summary>
    public float Time
    {
        get => (float)_time;
        set => _time = float.IsFinite(value) ? value : 0f;
    }

    /// <summary>Normalised time: in lengths of the clip.</summary>
    public float NormalizedTime
    {
        get => Length > 0f ? (float)(_time / Length) : 0f;
        set => Time = value * Length;
    }

    /// <summary>The moment of the clip that shows now, in seconds.</summary>
    public float ClipTime
    {
        get
        {
            float length = Length;
            if (length <= 0f)
                return 0f;
            return EffectiveWrap switch
            {
                WrapMode.Loop => TimeInCycle(length),
                WrapMode.PingPong => length - MathF.Abs(TimeInCycle(2f * length) - length),
                _ => (float)Math.Clamp(_time, 0d, length),
            };
        }
    }

    /// <summary>Changes of the weight in a second, until it has reached its target.</summary>
    internal float FadeSpeed { get; set; }

    internal float FadeTarget { get; set; } = 1f;

    internal WrapMode EffectiveWrap => WrapMode != WrapMode.Default ? WrapMode
        : Clip.WrapMode != WrapMode.Default ? Clip.WrapMode : WrapMode.Once;

    internal bool IsEndless => EffectiveWrap is WrapMode.Loop or WrapMode.PingPong;

    /// <summary>Runs for some time; notes the events that it passes.</summary>
    /// <returns>Whether it has reached its end, which an endless clip never does.</returns>
    internal bool Advance(float seconds, List<ClipEvent>? passed = null)
    {
        double from = _time;
        _time += seconds * Speed;
        if (passed is not null && Clip.Events.Count > 0 && _time > from)
            CollectEvents(from, _time, passed);
        if (IsEndless || seconds * Speed == 0f)
            return false;
        return Speed > 0f ? _time >= Length : _time <= 0f;
    }

    /// <summary>The time within a cycle of some seconds.</summary>
    private float TimeInCycle(float cycle) => Math.Clamp((float)(_time - Math.Floor(_time / cycle) * cycle), 0f, cycle);

    private void CollectEvents(double from, double to, List<ClipEvent> passed)
    {
        float length = Length;
        if (!IsEndless || length <= 0f)
        {
            AddEvents((float)from, (float)to, passed);
            return;
        }
        double last = Math.Floor(to / length), passes = last - Math.Floor(from / length);
        for (int left = passes > 100d ? 0 : (int)passes; left >= 0; left--) // after a long pause the last one is enough
        {
            double pass = last - left, start = pass * length;
            bool isBackwards = EffectiveWrap == WrapMode.PingPong && pass % 2d != 0d;
            AddEvents((float)Math.Max(from - start, 0d), (float)Math.Min(to - start, length), passed, isBackwards);
        }
    }

    /// <summary>An event belongs to the step that starts on it; one at the very end to the step that gets there.</summary>
    private void AddEvents(float from, float to, List<ClipEvent> passed, bool isBackwards = false)
    {
        foreach (ClipEvent candidate in Clip.Events)
        {
            float time = isBackwards ? Length - candidate.Time : candidate.Time;
            if (isBackwards && (time <= 0f || time >= Length))
                continue; // where it turns round belongs to the way there
            if (time >= from && (time < to || (time >= Length && to >= Length && from < Length)))
                passed.Add(candidate);
        }
    }
}
