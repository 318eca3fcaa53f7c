using Engine.Tweens;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Panels;

namespace Engine.WKit.Tweens;

/// <summary>A component that brings a value of its object from one end to the other; each kind says which value.</summary>
/// <remarks>
/// Its settings are public fields, so that files fill them and one tween can take over all those of another. A kind may
/// prepare itself in <see cref="ScriptComponent.OnStart"/>, which runs once, before the tween first moves by itself.
/// Disabled, a tween stands where it is; enabled again, it goes on from there.
/// </remarks>
[ForScripts]
public abstract class WKTweener : ScriptComponent
{
    /// <summary>A run without duration counts as this many seconds long, so that its speed is still a number.</summary>
    private const float ShortestRun = 0.001f;

    /// <summary>Seconds from one end to the other; 0 jumps there.</summary>
    public float Duration = 1f;

    /// <summary>Seconds before the tween moves.</summary>
    public float Delay;

    public Ease Method = Ease.Linear;

    /// <summary>Shapes the eased way once more; it may leave 0 to 1.</summary>
    public AnimationCurve Curve = AnimationCurve.Linear(0f, 0f, 1f, 1f);

    public WKTweenStyle Style;

    /// <summary>Whether it also runs while game time stands still.</summary>
    public bool IgnoreTimeScale;

    /// <summary>Tweens of other groups than 0 are left alone when a script begins a new one.</summary>
    public int Group;

    /// <summary>What the scripts are told when this tween has finished.</summary>
    public string identity = "";

    /// <summary>Holds the tween where it is.</summary>
    public bool m_Pause;

    /// <summary>Runs at the end of a run that isn't repeated.</summary>
    public UIEvent Finished = new();

    /// <summary>Gets <see cref="ReceiverMethod"/> called, with this tween, after <see cref="Finished"/>.</summary>
    public GameObject? EventReceiver;

    public string ReceiverMethod = "";

    private float _factor;
    private float _pace = 1f; // 1 runs forward in the time of Duration, -1 backward, 0 stands still
    private float _wait; // seconds of the delay that are left
    private bool _hasBegun;

    /// <summary>The tween whose <see cref="Finished"/> is running; none in between.</summary>
    public static WKTweener? Current => Sender<WKTweener>.Current;

    /// <summary>How far it is, from 0 to 1, before easing.</summary>
    public float Factor { get => _factor; set => _factor = Scalar.Clamp01(value); }

    /// <summary>What <see cref="Factor"/> gains in a second: below 0 on the way back, 0 while it stands still.</summary>
    public float AmountPerDelta
    {
        get => _pace / (Duration > ShortestRun ? Duration : ShortestRun);
        set => _pace = value * (Duration > ShortestRun ? Duration : ShortestRun);
    }

    public bool IsPlaying => IsActiveAndEnabled && !m_Pause && _pace != 0f;

    /// <summary>Finds the object's tween of exactly this kind in group 0, or adds one, and starts it anew.</summary>
    /// <returns>None when the object can't have it.</returns>
    [NotForScripts]
    public static T? Begin<T>(GameObject? target, float duration) where T : WKTweener
    {
        T? tween = null;
        try
        {
            if (target.Exists())
                tween = Find<T>(target) ?? target.AddComponent<T>();
        }
        catch (ArgumentException error)
        {
            Log.Exception(error, target);
        }
        if (tween is null)
        {
            Log.Error($"Unable to add {typeof(T).Name} to {(target.Exists() ? target.ScenePath : target?.Name ?? "nothing")}");
            return null;
        }
        tween._hasBegun = false;
        tween._factor = 0f;
        tween._pace = 1f;
        tween.Duration = duration;
        tween.Style = WKTweenStyle.Once;
        tween.EventReceiver = null;
        tween.ReceiverMethod = "";
        tween.Enabled = true;
        return tween;
    }

    /// <summary>Shows the value for a moment of the tween.</summary>
    /// <param name="factor">The eased way; a curve may carry it past 0 and 1.</param>
    /// <param name="isFinished">Whether this is the last moment of a run.</param>
    public abstract void OnUpdate(float factor, bool isFinished);

    /// <summary>Lets the next run begin where the value stands now.</summary>
    public abstract void SetStartToCurrentValue();

    /// <summary>Lets the next run end where the value stands now.</summary>
    public abstract void SetEndToCurrentValue();

    /// <summary>Eases a moment from 0 to 1 and shows it.</summary>
    public void Sample(float factor, bool isFinished) => OnUpdate(Curve.Evaluate(Easing.Apply(Method, Scalar.Clamp01(factor))), isFinished);

    /// <summary>Goes on from where the tween stands, towards its end or back to its start.</summary>
    public void Play(bool forward)
    {
        _pace = forward ? MathF.Abs(_pace) : -MathF.Abs(_pace);
        Enabled = true;
    }

    public void PlayForward() => Play(forward: true);

    public void PlayReverse() => Play(forward: false);

    /// <summary>Goes back to where the run begins, on the way back that is the end, and shows that at once.</summary>
    public void ResetToBeginning()
    {
        _hasBegun = false;
        _factor = _pace < 0f ? 1f : 0f;
        Sample(_factor, isFinished: false);
    }

    /// <summary>Adds a listener to <see cref="Finished"/>, unless it is there already.</summary>
    public void AddFinished(Action listener)
    {
        Finished.RemoveListener(listener);
        Finished.AddListener(listener);
    }

    public void RemoveFinished(Action listener) => Finished.RemoveListener(listener);

    /// <summary>Puts one listener, or none, in the place of all there are.</summary>
    public void SetFinished(Action? listener)
    {
        Finished = new();
        if (listener is not null)
            Finished.AddListener(listener);
    }

    public override void OnFrame()
    {
        if (m_Pause || !this.Exists()) // what it moves is already on its way out, too
            return;
        float seconds = IgnoreTimeScale ? Clock.UnscaledFrameTime : Clock.FrameTime;
        if (!_hasBegun)
        {
            _hasBegun = true;
            _wait = Delay;
            seconds = 0f; // the last frame was over before the tween began
        }
        if (_wait > 0f)
        {
            _wait -= seconds;
            if (_wait > 0f)
                return;
            seconds = -_wait;
        }
        try
        {
            Advance(seconds);
        }
        catch (Exception error) // what it changes is gone, for example
        {
            Log.Exception(error, this);
            Enabled = false;
        }
    }

    /// <summary>A tween that came in the middle of the frame begins in time for its picture.</summary>
    public override void OnLateFrame()
    {
        if (!_hasBegun)
            OnFrame();
    }

    /// <summary>Shows the end at once, without a word to anybody, when there is no duration.</summary>
    protected void SkipEmptyRun()
    {
        if (Duration > 0f)
            return;
        Sample(1f, isFinished: true);
        Enabled = false;
    }

    private static T? Find<T>(GameObject target) where T : WKTweener
    {
        List<WKTweener> candidates = WKitSystem.Current.Candidates;
        candidates.Clear();
        target.GetComponents(candidates);
        return (T?)candidates.Find(static candidate => candidate.GetType() == typeof(T) && candidate.Group == 0);
    }

    private void Advance(float seconds)
    {
        if (Duration > 0f)
            _factor += AmountPerDelta * seconds;
        else if (_pace != 0f)
            _factor = _pace > 0f ? 1f : 0f;

        if (Style == WKTweenStyle.Once && (_pace > 0f ? _factor >= 1f : _pace < 0f && _factor <= 0f))
        {
            _factor = Scalar.Clamp01(_factor);
            Finish();
            return;
        }
        if (_factor is < 0f or > 1f)
            StartOver();
        Sample(_factor, isFinished: false);
    }

    /// <summary>Brings a tween that has passed an end back between both.</summary>
    private void StartOver()
    {
        float passed = MathF.Floor(_factor);
        _factor -= passed;
        if (Style != WKTweenStyle.PingPong || passed % 2f == 0f)
            return;
        _factor = 1f - _factor;
        _pace = -_pace;
    }

    /// <remarks>The tween is off by the time its listeners run: they may start it anew.</remarks>
    private void Finish()
    {
        Sample(_factor, isFinished: true);
        Enabled = false;
        Sender<WKTweener>.Raise(this, () =>
        {
            Finished.Invoke();
            if (EventReceiver.Exists() && ReceiverMethod.Length > 0)
                EventReceiver.SendMessage(ReceiverMethod, this);
        });
    }
}
