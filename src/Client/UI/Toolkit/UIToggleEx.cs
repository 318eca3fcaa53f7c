using Client.Core;
using Engine.UI.Events;
using Engine.WKit.Events;

namespace Client.UI.Toolkit;

/// <summary>A control of the toolkit that is on or off and changes with each click. What shows that is up to its panel.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public sealed class UIToggleEx : ScriptComponent
{
    /// <summary>The toggle whose <see cref="Changed"/> is running.</summary>
    public static UIToggleEx? Current { get => Singleton<UIToggleEx>.Current; private set => Singleton<UIToggleEx>.Current = value; }

    [Saved]
    public bool Value
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            if (!IsActiveAndEnabled)
                return;
            UIToggleEx? outer = Current;
            Current = this;
            Changed.Invoke();
            Current = outer;
        }
    }

    public UIEvent Changed = new();

    public void OnClick()
    {
        if (IsActiveAndEnabled)
            Value = !Value;
    }
}
