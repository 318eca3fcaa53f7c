using Client.Lua;
using Engine.Assets;
using Engine.Audio;
using Engine.UI.Controls;
using Engine.UI.Events;
using Engine.WKit;

namespace Client.UI.Sounds;

/// <summary>Has the scripts play a sound when something happens to its control.</summary>
public abstract class UISound : ScriptComponent, IPointerClick, IPointerDown, IPointerUp
{
    protected const string ClickSound = "sound_dianji";

    /// <summary>What the scripts know the sound by.</summary>
    public string audioName = "";

    /// <summary>Kept for the panels that set it: the scripts choose the clip by its name.</summary>
    public AudioClip? audioClip;

    public SoundTrigger trigger = SoundTrigger.Click;

    /// <summary>Only counts before the scripts run, like <see cref="pitch"/>.</summary>
    public float volume = 1f;

    public float pitch = 1f;

    private Selectable? _selectable;

    public override void OnCreate()
    {
        _selectable = GetComponent<Selectable>();
        if (_selectable is not null)
            return;
        _selectable = GameObject.AddComponent<Selectable>();
        _selectable.Transition = Transition.None;
    }

    public override void OnEnable() => PlayOn(SoundTrigger.Enable);

    public override void OnDisable() => PlayOn(SoundTrigger.Disable);

    public override void OnDestroy() => PlayOn(SoundTrigger.Destroy);

    public void OnPointerClick(PointerEventData data) => PlayOnPointer(SoundTrigger.Click);

    public void OnPointerDown(PointerEventData data) => PlayOnPointer(SoundTrigger.PointerDown);

    public void OnPointerUp(PointerEventData data) => PlayOnPointer(SoundTrigger.PointerUp);

    public void Play()
    {
        if (LuaStateHolder.state is null) // the click that comes with the program has to do
        {
            WKTools.PlaySound(BuiltInResources.Load<AudioClip>(ClickSound), volume, pitch);
            return;
        }
        audioName = NameFor(audioName);
        ScriptFunction.Call("PlayUISound", audioName);
    }

    /// <summary>The sound that is asked for when the panel names another one, or none.</summary>
    protected abstract string NameFor(string name);

    private void PlayOn(SoundTrigger happened)
    {
        if (trigger == happened)
            Play();
    }

    private void PlayOnPointer(SoundTrigger happened)
    {
        if (Enabled && _selectable.Exists() && _selectable.Enabled && _selectable.Interactable)
            PlayOn(happened);
    }
}
