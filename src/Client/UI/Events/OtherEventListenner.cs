using Client.Lua;
using Client.UI.Controls;
using Engine.UI.Controls;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Tells panels the new values of the controls on its object.</summary>
/// <remarks>Several panels may hear a scroll view or a tween; a control has one panel.</remarks>
public sealed class OtherEventListenner : ScriptComponent
{
    private EUIMsgHandler[] _panels = []; // replaced and not changed: who hears a value may touch and untouch controls

    public override void OnCreate()
    {
        if (GetComponent<InputField>() is { } input)
        {
            input.OnValueChanged.AddListener(text => Send("onStrValueChanged", text));
            input.OnEndEdit.AddListener(text => Send("onEditEnd", text));
        }
        GameObject.GetComponents<Toggle>().MinBy(static toggle => toggle is ToggleExt)?.OnValueChanged.AddListener(isOn => Send("onBoolValueChanged", isOn));
        GetComponent<Scrollbar>()?.OnValueChanged.AddListener(value => Send("onFloatValueChanged", value));
        GetComponent<Slider>()?.OnValueChanged.AddListener(value => Send("onFloatValueChanged", value));
        GetComponent<Dropdown>()?.OnValueChanged.AddListener(index => Send("onIntValueChanged", index));
        GetComponent<ScrollRect>()?.OnValueChanged.AddListener(scrollrectValueChangeHandler());
        GetComponent<WKPlayTween>()?.Finished.AddListener(() => Send("onPlayTweenFinish"));
    }

    /// <summary>A listener for a scroll view that reports as if the view lay on this object.</summary>
    public Action<Vector2> scrollrectValueChangeHandler() => position => Send("onRectValueChanged", position.X, position.Y);

    /// <summary>Lets a panel hear the values; harmless when it does so already.</summary>
    internal void Add(EUIMsgHandler panel)
    {
        if (!_panels.Contains(panel))
            _panels = [.. _panels.Where(static other => other.Exists()), panel];
    }

    internal void Remove(EUIMsgHandler panel) => _panels = [.. _panels.Where(other => other != panel)];

    private void Send(string eventName, params ReadOnlySpan<ScriptValue> values)
    {
        GameObject control = GameObject;
        foreach (EUIMsgHandler panel in _panels)
            panel.IfExists()?.Send(control, eventName, values);
    }
}
