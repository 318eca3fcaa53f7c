using Client.Actors.Looks;
using Engine;
using Engine.Audio;
using Engine.Scene.Saving;
using Engine.UI.Immediate;
using Tools.Plots.Events;
using Tools.Plots.Records;

namespace Tools.Plots;

/// <summary>Plays a plot for its authors: one line of a dialogue, and what happens to the speaker meanwhile.</summary>
/// <remarks>
/// While it plays the clock runs by itself, also past the end of the line; while it stands still authors move the clock.
/// </remarks>
public sealed partial class PlotMgr : ScriptComponent
{
    private static readonly PerWorld<bool> IsRunning = new();

    /// <summary>Whether a plot plays. All players share it.</summary>
    public static bool m_isRuning { get => IsRunning.Value; set => IsRunning.Value = value; }

    private static readonly GuiStyle ClockStyle = new() { FontSize = 29 };

    /// <summary>What happens while the line shows.</summary>
    [NotSaved]
    public List<PlotEvent> events = [];

    /// <summary>The clock.</summary>
    [NotSaved]
    public float runningTime;

    private string _defaultAnimName = "";
    private PlotAnimAction? _defaultAnimEvent;
    private GameObject? _player, _speakOtherUi, _dialogUiRoot, _moduleParentObject, _dialogObject;
    private Transform? _extraUiParent;
    private AudioSource? _soundSource, _bgmSource;
    private float _currentTime; // that the events have heard of last

    /// <summary>What the speaker does once his movements are over.</summary>
    public string defaultAnim
    {
        get => _defaultAnimName;
        set
        {
            if (value == _defaultAnimName)
                return;
            _defaultAnimName = value ?? "";
            _defaultAnimEvent = GetDefaultAnimEvent();
        }
    }

    /// <summary>The events, and the idle movement behind them.</summary>
    private IEnumerable<PlotEvent> AllEvents => _defaultAnimEvent is null ? events : events.Append(_defaultAnimEvent);

    public override void OnFrame()
    {
        if (m_isRuning)
            ApplyTime(runningTime + Clock.FrameTime);
    }

    public override void OnGui() => ImmediateGui.Label(new(10f, 10f, 200f, 40f), runningTime.ToString(), ClockStyle);

    /// <remarks>Nothing of the plot stays behind in the scene.</remarks>
    public override void OnDestroy()
    {
        foreach (AudioSource? source in (AudioSource?[])[_soundSource, _bgmSource])
        {
            if (source.Exists())
                PlotDataExporter.DestroyObject(source.GameObject);
        }
        _soundSource = _bgmSource = null;
        Stop();
    }

    public void Play()
    {
        Stop();
        m_isRuning = true;
        PlaySound(ref _soundSource, soundRes);
        PlaySound(ref _bgmSource, bgmRes);
        if (_extraUiParent.Exists()) // so that what lies below it starts anew
        {
            _extraUiParent.GameObject.SetActive(false);
            _extraUiParent.GameObject.SetActive(true);
        }
        _speakOtherUi.IfExists()?.SetActive(false);
        ShowDialog(true);
        if (!_player.Exists())
            return;
        _player.GetComponent<PlayerWink>()?.Play();
        if (_player.GetComponent<PlayerSpeak>() is { } mouth)
        {
            mouth.Play();
            mouth.duration = speakDuration; // after the call, which takes the limit away
        }
    }

    /// <summary>Stops the plot and goes back to its start.</summary>
    public void Stop()
    {
        ApplyTime(0f);
        m_isRuning = false;
        _soundSource.IfExists()?.Stop();
        _bgmSource.IfExists()?.Stop();
        if (_player.Exists())
        {
            _player.GetComponent<PlayerWink>()?.Stop();
            _player.GetComponent<PlayerSpeak>()?.Stop();
        }
        foreach (PlotEvent happening in AllEvents)
            happening.OnFinish();
        ShowDialog(true);
    }

    /// <summary>Sets the clock back to 0 without telling the events.</summary>
    public void Reset() => runningTime = _currentTime = 0f;

    /// <summary>Shows the plot as it is at a moment.</summary>
    public void SetRunningTime(float time) => ApplyTime(time);

    /// <summary>Sets the speaker's model. Movements have to be chosen anew.</summary>
    public void SetPlayer(GameObject? model)
    {
        _player = model;
        if (!model.Exists())
            return;
        foreach (PlotEvent happening in AllEvents)
            happening.SetPlayer(model);
        if (_defaultAnimEvent is not null)
            _defaultAnimName = "";
        Reset();
    }

    /// <summary>Sets the interface of dialogues, with its parts "moduleparent" and "dialog".</summary>
    public void SetUi(GameObject? root)
    {
        _dialogUiRoot = root;
        if (!root.Exists())
            return;
        _moduleParentObject = root.Transform.Find("moduleparent")?.GameObject;
        _dialogObject = root.Transform.Find("dialog")?.GameObject;
    }

    /// <summary>Sets the bubble of those who throw a word in from the side.</summary>
    public void SetspeakOther(GameObject? bubble) => _speakOtherUi = bubble;

    /// <summary>Sets what carries the plot's own interface.</summary>
    public void SetExtraUiParent(Transform? parent) => _extraUiParent = parent;

    public void ShowDialog(bool show)
    {
        if (!_dialogUiRoot.Exists())
            return;
        _moduleParentObject.IfExists()?.SetActive(show);
        _dialogObject.IfExists()?.SetActive(show);
    }

    /// <summary>Adds an event at the present time of the clock. A second one with movements is made, but not kept.</summary>
    /// <returns>None when the speaker or a part of the interface is missing for it.</returns>
    public PlotEvent? AddEventItem(PlotEventType kind)
    {
        PlotEvent? added = CreateEventItem(kind);
        if (added is not null && !(kind == PlotEventType.Anim && events.Exists(static known => known is PlotAnimAction)))
            events.Add(added);
        return added;
    }

    /// <inheritdoc cref="AddEventItem" path="/returns"/>
    public PlotEvent? CreateEventItem(PlotEventType kind)
    {
        if (kind == PlotEventType.SpeakOnSide)
        {
            if (_speakOtherUi.Exists())
                return new PlotSpeakOnSideAction(this, _speakOtherUi) { startTime = runningTime };
            Log.Error("找不到SpeakOnSide的需要的ui");
            return null;
        }
        PlotEvent? created = kind switch
        {
            PlotEventType.Effect => new PlotEffectAction(_dialogUiRoot),
            _ when !_player.Exists() => null,
            PlotEventType.Anim => new PlotAnimAction(),
            PlotEventType.Eyes => new PlotEyesAction(),
            PlotEventType.Mouth => new PlotMouthAction(),
            PlotEventType.Face => new PlotFaceAction(),
            PlotEventType.FaceLib => new PlotFaceLibAction(),
            _ => null,
        };
        created?.startTime = runningTime;
        if (_player.Exists())
            created?.SetPlayer(_player);
        return created;
    }

    /// <summary>The idle movement as an event; none without a name for it or a speaker.</summary>
    public PlotAnimAction? GetDefaultAnimEvent()
    {
        if (_defaultAnimName == "" || !_player.Exists())
            return null;
        PlotAnimAction idle = new();
        idle.SetPlayer(_player);
        idle.animations = [_defaultAnimName];
        return idle;
    }

    private void ApplyTime(float time)
    {
        float previous = _currentTime;
        runningTime = _currentTime = time;
        foreach (PlotEvent happening in events)
            DispatchEvent(happening, previous);
        if (_defaultAnimEvent is null)
            return;
        _defaultAnimEvent.startTime = events.OfType<PlotAnimAction>().FirstOrDefault()?.GetTotalLength() ?? 0f;
        DispatchEvent(_defaultAnimEvent, previous);
    }

    /// <summary>Tells an event how the clock has moved: the first thing that holds, and nothing else.</summary>
    private void DispatchEvent(PlotEvent happening, float previous)
    {
        float now = _currentTime, start = happening.startTime;
        float end = happening is PlotActionItem timed ? start + timed.duration : float.MaxValue;
        if ((previous <= 0f || previous < start) && start <= now && now < end)
            happening.OnBegin();
        else if (previous <= end && now >= end)
            happening.OnFinish();
        else if (previous <= end && previous > start && now <= start)
            happening.OnRewindOut();
        else if ((end < previous || previous >= stayTime) && start < now && now <= end)
            happening.OnRewindIn();
        else if (start < now && now < end)
            happening.UpdateTime(runningTime - start);
    }

    private static void PlaySound(ref AudioSource? source, AudioClip? sound)
    {
        if (!source.Exists())
            source = new GameObject("AudioSource").AddComponent<AudioSource>();
        source.Clip = sound;
        source.Play();
    }
}
