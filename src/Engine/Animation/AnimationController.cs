using Engine.Scene.Saving;

namespace Engine.Animation;

/// <summary>Plays an actor's clips by name, one at a time: at once or with a cross-fade, with a callback at the end.</summary>
/// <remarks>Below it lies one more layer, the bottom: a clip for the legs, such as running while the rest of the body strikes.</remarks>
[ForScripts]
public sealed class AnimationController : ClipDriver
{
    /// <summary>Parts of bone names that belong to the lower body.</summary>
    private static readonly string[] LowerBody = ["thigh", "leg", "calf", "knee", "foot", "toe"];

    private readonly List<AnimationData> _clips = [];
    private AnimationData? _default, _current, _bottom;
    private ClipState? _state, _fadingState, _bottomState;
    private float _fade = 1f, _fadeSeconds, _bottomWeight, _runningSpeed = 1f;
    private Action? _ended, _dropped;
    private HashSet<Transform>? _lowerBody;
    private bool _fadesFromPose; // from one that no single clip has: in the middle of another cross-fade, or with legs of its own

    /// <summary>The clips in the order in which they were added.</summary>
    public IReadOnlyList<AnimationData> Clips => _clips;

    /// <summary>Seconds of a cross-fade when neither the call nor the clip says anything else.</summary>
    [Saved]
    public float TransitionDuration { get; set; } = 0.2f;

    /// <summary>Whether time passes only with <see cref="AdvanceBy"/>.</summary>
    [Saved]
    public bool IsManual { get; set; }

    /// <summary>For all clips; 0 freezes the pose. After a clip with a callback has ended it is 0, until the next one plays.</summary>
    public float Speed
    {
        get;
        set
        {
            field = value;
            if (value != 0f)
                _runningSpeed = value;
        }
    } = 1f;

    /// <summary>The clip that plays, or played last.</summary>
    public AnimationData? Current => _current;

    /// <summary>The normalised time of the current clip, from 0 at its start to 1 at its end. Setting it shows the new pose at once.</summary>
    public float NormalizedPosition
    {
        get => _state is { Length: > 0f } state ? state.ClipTime / state.Length : 0f;
        set
        {
            if (_state is null)
                return;
            _state.NormalizedTime = value;
            Show();
        }
    }

    public void ClearClips() => _clips.Clear();

    /// <summary>Makes a clip known under its <see cref="AnimationData.clipName"/>. Several actions may share it, each at its own speed.</summary>
    public void AddClip(AnimationData data)
    {
        _clips.RemoveAll(known => known.clipName == data.clipName && known.Action == data.Action);
        _clips.Add(data);
    }

    /// <summary>Forgets a clip. If it plays, it goes on until the next one.</summary>
    public void RemoveClip(string clipName) => _clips.RemoveAll(data => data.clipName == clipName);

    /// <summary>Sets the clip that shows whenever nothing else does.</summary>
    public void SetDefaultClip(AnimationData? data)
    {
        _default = data;
        if (_state is null)
            Start(data, blend: 0f, start: 0f);
    }

    /// <summary>Plays a clip at once. A loop that runs already isn't disturbed; an unknown name changes nothing.</summary>
    public void Play(string clipName, string action = "")
    {
        if (Find(clipName, action) is not { } data)
            return;
        _bottomWeight = 0f;
        if (data == _current && _state is { IsEndless: true })
        {
            Resume();
            DropCallback();
            return;
        }
        Start(data, blend: 0f, start: 0f);
    }

    /// <summary>Plays a clip from its start, also when it is the loop that runs. Whoever waits for the end of the last clip waits for that of this one.</summary>
    public void Replay(string clipName, string action = "")
    {
        if (Find(clipName, action) is not { } data)
            return;
        (Action? ended, Action? dropped) = (_ended, _dropped);
        (_ended, _dropped) = (null, null);
        Start(data, blend: 0f, start: 0f);
        (_ended, _dropped) = (ended, dropped);
    }

    /// <summary>Plays a clip with a cross-fade and tells when it has ended. An unknown name changes nothing.</summary>
    /// <param name="blend">Seconds of the cross-fade at the clip's normal speed; 0: none; -1: the clip's own, or the controller's.</param>
    /// <param name="start">Where to start, from 0 to 1.</param>
    /// <param name="ended">Runs once, when the clip reaches its end; never for a loop.</param>
    /// <param name="bottomWeight">How much the bottom layer's clip counts for the legs.</param>
    /// <param name="dropped">Runs when the end callback won't be needed any more, called or not.</param>
    /// <param name="action">Which one of the actions that share the clip; otherwise the first.</param>
    /// <returns>Whether there is such a clip; if not, neither callback is kept.</returns>
    public bool Play(string clipName, float blend, float start, Action? ended, float bottomWeight = 0f, Action? dropped = null, string action = "")
    {
        if (Find(clipName, action) is not { } data)
            return false;
        if (blend == -1f)
            blend = data.transitionDuration != -1f ? data.transitionDuration : TransitionDuration;
        Start(data, blend, start);
        _bottomWeight = Scalar.Clamp01(bottomWeight);
        _ended = ended;
        _dropped = dropped;
        return true;
    }

    /// <summary>Goes back to the default clip, with the usual cross-fade.</summary>
    public void Stop()
    {
        _bottomWeight = 0f;
        Start(_default, TransitionDuration, start: 0f);
    }

    /// <summary>Keeps a clip ready for the bottom layer; the next clip with a weight for it shows it.</summary>
    public void SetBottomLayerClip(AnimationData data) => _bottom = data;

    /// <summary>Shows one moment of a clip without letting it run.</summary>
    /// <param name="blend">Seconds that the pose takes over from the last previewed clip.</param>
    /// <param name="position">The moment, from 0 to 1.</param>
    public void Preview(AnimationData data, float blend, float position)
    {
        if (!data.clip.Exists())
            return;
        if (data != _current)
            Start(data, blend, position);
        _state!.NormalizedTime = position;
        _fade = blend > 0f ? Scalar.Clamp01(position * data.clip.Length / blend) : 1f;
        Show();
    }

    /// <summary>Lets time pass at once: 0 shows the pose as it is now.</summary>
    public void AdvanceBy(float seconds)
    {
        Run(seconds);
        DeliverEvents();
    }

    public override void OnDestroy() => DropCallback();

    private protected override void Advance(float seconds)
    {
        if (!IsManual)
            Run(seconds);
    }

    private void Run(float seconds)
    {
        if (_state is null)
            return;
        seconds *= Speed;
        bool hasEnded = _state.Advance(seconds, Passed);
        _fadingState?.Advance(seconds);
        _bottomState?.Advance(seconds);
        if (_fade < 1f)
            _fade = _fadeSeconds > 0f ? MathF.Min(_fade + seconds / _fadeSeconds, 1f) : 1f;
        Show();
        if (hasEnded && _ended is not null)
            End();
    }

    private void End()
    {
        Action ended = _ended!;
        _ended = null;
        Action? dropped = _dropped;
        _dropped = null;
        Speed = 0f;
        _bottomWeight = 0f;
        try
        {
            ended(); // may well play the next clip
        }
        finally
        {
            dropped?.Invoke();
        }
    }

    private void Start(AnimationData? data, float blend, float start)
    {
        DropCallback();
        Resume();
        if (!data?.clip.Exists() ?? true)
            return;
        _current = data;
        _fadesFromPose = blend > 0f && (_fade < 1f || _bottomState is not null);
        if (_fadesFromPose)
            Mixer.KeepPose();
        _fadingState = blend > 0f ? _state : null;
        _state = StateOf(data!);
        _state.NormalizedTime = start;
        _fadeSeconds = blend / MathF.Max(MathF.Abs(data!.speed), 0.001f);
        _fade = _fadingState is null ? 1f : 0f;
        _bottomState = _bottom is { clip: not null } bottom ? StateOf(bottom) : null;
        _bottom = null;
    }

    private void Resume()
    {
        if (Speed == 0f)
            Speed = _runningSpeed;
    }

    private void DropCallback()
    {
        Action? dropped = _dropped;
        _ended = _dropped = null;
        dropped?.Invoke();
    }

    private void Show()
    {
        if (_state is null)
            return;
        if (_fadingState is not null && _fade < 1f)
        {
            if (_fadesFromPose)
                Mixer.AddKeptPose();
            else
                Mixer.Add(_fadingState.Clip, _fadingState.ClipTime, 1f);
            Mixer.EndLayer();
        }
        Mixer.Add(_state.Clip, _state.ClipTime, _fade);
        Mixer.EndLayer();
        if (_bottomState is not null && _bottomWeight > 0f)
        {
            Mixer.Add(_bottomState.Clip, _bottomState.ClipTime, _bottomWeight * _fade, mask: _lowerBody ??= FindLowerBody());
            Mixer.EndLayer();
        }
        Mixer.Apply();
    }

    private HashSet<Transform> FindLowerBody()
        => [.. GetComponentsInChildren<Transform>(includeInactive: true)
            .Where(bone => LowerBody.Any(part => bone.Name.Contains(part, StringComparison.OrdinalIgnoreCase)))];

    private AnimationData? Find(string clipName, string action)
    {
        AnimationData? found = null;
        foreach (AnimationData data in _clips)
        {
            if (data.clipName != clipName)
                continue;
            if (data.Action.Equals(action, StringComparison.OrdinalIgnoreCase))
                return data.clip.Exists() ? data : null;
            found ??= data;
        }
        return found?.clip.Exists() == true ? found : null;
    }

    private static ClipState StateOf(AnimationData data)
        => new(data.clip!, data.clipName) { Speed = data.speed, WrapMode = data.wrapMode, Enabled = true };
}
