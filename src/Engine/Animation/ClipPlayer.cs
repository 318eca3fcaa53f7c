using Engine.Scene.Saving;

namespace Engine.Animation;

/// <summary>Plays clips by name: on a model, on a panel, on anything.</summary>
/// <remarks>
/// Clips on the same layer take turns, those on higher layers cover the lower ones. Clips may move objects, and drive
/// numbers of any component by their names.
/// </remarks>
[ForScripts]
public sealed class ClipPlayer : ClipDriver
{
    private readonly List<ClipState> _states = [];
    private bool _hasSavedClips;

    /// <summary>The default clip.</summary>
    [Saved]
    public AnimationClip? Clip
    {
        get;
        set
        {
            field = value;
            if (value.Exists() && _hasSavedClips && GetState(value.Name) is null)
                AddClip(value, value.Name);
        }
    }

    /// <summary>More clips, each under its own name.</summary>
    [Saved]
    public AnimationClip[] Clips
    {
        get;
        set
        {
            field = value;
            _hasSavedClips = false;
        }
    } = [];

    /// <summary>Whether the default clip starts when the object becomes active.</summary>
    [Saved]
    public bool PlaysAutomatically { get; set; } = true;

    /// <summary>All clips that can be played, in the order in which they were added.</summary>
    public IReadOnlyList<ClipState> States
    {
        get
        {
            TakeSavedClips();
            return _states;
        }
    }

    /// <summary>Whether any clip plays.</summary>
    public bool IsPlaying => _states.Exists(static state => state.Enabled);

    public void AddClip(AnimationClip clip, string name)
    {
        ArgumentNullException.ThrowIfNull(clip); // from a script that hasn't found it; else each frame would fail
        RemoveClip(name);
        _states.Add(new(clip, name));
    }

    public void RemoveClip(string name)
    {
        TakeSavedClips();
        _states.RemoveAll(state => state.Name == name);
    }

    /// <summary>The clip of a name as it plays here; none when there is no such clip.</summary>
    public ClipState? GetState(string name)
    {
        TakeSavedClips();
        foreach (ClipState state in _states)
        {
            if (state.Name == name)
                return state;
        }
        return null;
    }

    public AnimationClip? GetClip(string name) => GetState(name)?.Clip;

    /// <summary>Plays the default clip; one that plays already goes on.</summary>
    public bool Play() => Clip.Exists() && Play(Clip.Name);

    /// <summary>Plays a clip; others on its layer stop. One that plays already goes on.</summary>
    /// <returns>Whether there is such a clip.</returns>
    public bool Play(string name) => Start(name, stopsAll: false);

    /// <summary>Plays a clip and stops all others.</summary>
    public bool PlayAlone(string name) => Start(name, stopsAll: true);

    /// <summary>Plays a clip while the others on its layer fade out.</summary>
    public bool CrossFade(string name, float seconds = 0.3f)
    {
        if (seconds <= 0f)
            return Play(name);
        if (GetState(name) is not { } started)
            return false;
        if (!started.Enabled)
        {
            started.Enabled = true;
            started.Weight = 0f;
            started.Time = started.Speed < 0f ? started.Length : 0f;
        }
        foreach (ClipState state in _states)
        {
            if (state.Enabled && state.Layer == started.Layer)
            {
                state.FadeTarget = state == started ? 1f : 0f;
                state.FadeSpeed = 1f / seconds;
            }
        }
        return true;
    }

    /// <summary>Stops all clips and puts them back to their starts; the pose stays.</summary>
    public void Stop()
    {
        foreach (ClipState state in _states)
            Stop(state);
    }

    public void Stop(string name)
    {
        if (GetState(name) is { } state)
            Stop(state);
    }

    /// <summary>Puts all clips back to their starts.</summary>
    public void Rewind()
    {
        foreach (ClipState state in _states)
            state.Time = 0f;
    }

    public void Rewind(string name) => GetState(name)?.Time = 0f;

    public bool IsPlayingClip(string name) => GetState(name) is { Enabled: true };

    /// <summary>Shows the pose of all playing clips at once, without letting time pass.</summary>
    public void Sample()
    {
        int left = _states.Count, layer = int.MinValue;
        while (left > 0)
        {
            int next = int.MaxValue;
            left = 0;
            foreach (ClipState state in _states) // the layers from the lowest up; there are few
            {
                if (state.Enabled && state.Layer > layer)
                {
                    next = Math.Min(next, state.Layer);
                    left++;
                }
            }
            if (left == 0)
                break;
            layer = next;
            foreach (ClipState state in _states)
            {
                if (state.Enabled && state.Layer == layer)
                    Mixer.Add(state.Clip, state.ClipTime, state.Weight, state.BlendMode);
            }
            Mixer.EndLayer();
        }
        Mixer.Apply();
    }

    public override void OnEnable()
    {
        if (PlaysAutomatically && Clip.Exists())
        {
            Rewind(Clip.Name);
            Play();
        }
    }

    private protected override void Advance(float seconds)
    {
        bool anyPlays = false, anyEnded = false;
        foreach (ClipState state in _states)
        {
            if (!state.Enabled)
                continue;
            anyPlays = true;
            anyEnded |= state.Advance(seconds, Passed) && state.EffectiveWrap != WrapMode.Hold;
            if (state.FadeSpeed <= 0f)
                continue;
            state.Weight = Scalar.MoveTowards(state.Weight, state.FadeTarget, state.FadeSpeed * seconds);
            if (state.Weight == state.FadeTarget)
                state.FadeSpeed = 0f;
        }
        if (!anyPlays)
            return;
        Sample();
        foreach (ClipState state in _states)
        {
            bool hasEnded = anyEnded && !state.IsEndless && state.EffectiveWrap != WrapMode.Hold
                && (state.Speed > 0f ? state.Time >= state.Length : state.Speed < 0f && state.Time <= 0f);
            if (state.Enabled && (hasEnded || (state.Weight <= 0f && state.FadeTarget <= 0f && state.FadeSpeed == 0f)))
                Stop(state);
        }
    }

    private bool Start(string name, bool stopsAll)
    {
        if (GetState(name) is not { } started)
            return false;
        foreach (ClipState state in _states)
        {
            if (state != started && (stopsAll || state.Layer == started.Layer))
                Stop(state);
        }
        if (!started.Enabled)
            started.Time = started.Speed < 0f && started.Time <= 0f ? started.Length : started.Time;
        started.Enabled = true;
        started.Weight = started.FadeTarget = 1f;
        started.FadeSpeed = 0f;
        return true;
    }

    private static void Stop(ClipState state)
    {
        state.Enabled = false;
        state.Time = 0f;
        state.Weight = state.FadeTarget = 1f;
        state.FadeSpeed = 0f;
    }

    private void TakeSavedClips()
    {
        if (_hasSavedClips)
            return;
        _hasSavedClips = true;
        foreach (AnimationClip? clip in Clips)
        {
            if (clip.Exists())
                AddClip(clip, clip.Name);
        }
        if (Clip.Exists() && GetState(Clip.Name) is null)
            AddClip(Clip, Clip.Name);
    }
}
