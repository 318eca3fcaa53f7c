using Client.UI.Controls;
using Engine.UI.Controls;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Passes on the new values of the controls on its object.</summary>
public sealed class OtherEventListenner : ScriptComponent
{
    public TextValueHandler? inputvalueChangeAction;
    public TextValueHandler? inputeditEndAction;
    public BoolValueHandler? togglevalueChangeAction;
    public FloatValueHandler? scrollbarvalueChangeAction;
    public FloatValueHandler? slidervalueChangeAction;
    public IntValueHandler? dropdownvalueChangeAction;
    public VectorValueHandler? scrollrectvalueChangeAction;

    /// <summary>All tweens have finished that this object plays.</summary>
    public event PlayTweenHandler? OnPlayTweenHandle;

    public override void OnCreate()
    {
        GameObject control = GameObject;
        if (GetComponent<InputField>() is { } input)
        {
            input.OnValueChanged.AddListener(text => inputvalueChangeAction?.Invoke(control, text));
            input.OnEndEdit.AddListener(text => inputeditEndAction?.Invoke(control, text));
        }
        (GetComponent<Toggle>()?.OnValueChanged ?? GetComponent<ToggleExt>()?.onValueChanged)
            ?.AddListener(isOn => togglevalueChangeAction?.Invoke(control, isOn));
        GetComponent<Scrollbar>()?.OnValueChanged.AddListener(value => scrollbarvalueChangeAction?.Invoke(control, value));
        GetComponent<Slider>()?.OnValueChanged.AddListener(value => slidervalueChangeAction?.Invoke(control, value));
        GetComponent<Dropdown>()?.OnValueChanged.AddListener(index => dropdownvalueChangeAction?.Invoke(control, index));
        GetComponent<ScrollRect>()?.OnValueChanged.AddListener(scrollrectValueChangeHandler());
        GetComponent<WKPlayTween>()?.Finished.AddListener(() => OnPlayTweenHandle?.Invoke(WKPlayTween.Current!));
    }

    /// <summary>A listener for a scroll view that reports as if the view lay on this object.</summary>
    public Action<Vector2> scrollrectValueChangeHandler()
    {
        GameObject control = GameObject;
        return position => scrollrectvalueChangeAction?.Invoke(control, position);
    }
}
