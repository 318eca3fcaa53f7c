using Client.UI.Controls;
using Engine.UI.Controls;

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

    public override void OnCreate()
    {
        if (GetComponent<InputField>() is { } input)
        {
            input.OnValueChanged.AddListener(text => inputvalueChangeAction?.Invoke(GameObject, text));
            input.OnEndEdit.AddListener(text => inputeditEndAction?.Invoke(GameObject, text));
        }
        (GetComponent<Toggle>()?.OnValueChanged ?? GetComponent<ToggleExt>()?.onValueChanged)
            ?.AddListener(isOn => togglevalueChangeAction?.Invoke(GameObject, isOn));
        GetComponent<Scrollbar>()?.OnValueChanged.AddListener(value => scrollbarvalueChangeAction?.Invoke(GameObject, value));
        GetComponent<Slider>()?.OnValueChanged.AddListener(value => slidervalueChangeAction?.Invoke(GameObject, value));
        GetComponent<Dropdown>()?.OnValueChanged.AddListener(index => dropdownvalueChangeAction?.Invoke(GameObject, index));
        GetComponent<ScrollRect>()?.OnValueChanged.AddListener(scrollrectValueChangeHandler());
    }

    /// <summary>A listener for a scroll view that reports as if the view lay on this object.</summary>
    public Action<Vector2> scrollrectValueChangeHandler()
        => position => scrollrectvalueChangeAction?.Invoke(GameObject, position);
}
