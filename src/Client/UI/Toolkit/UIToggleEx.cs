using Engine.UI.Events;
using Engine.WKit.Events;

namespace Client.UI.Toolkit;

/// <summary>A control of the toolkit that is on or off and changes with each click. What shows that is up to its panel.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public sealed class UIToggleEx : ScriptComponent
{
    /// <summary>The toggle whose <see cref="Changed"/> is running.</summary>
    public static UIToggleEx? Current => Sender<UIToggleEx>.Current;

    [Saved]
    public bool Value
    {
        get;
        set
        {
            if (Fields.Change(ref field, value) && IsActiveAndEnabled)
                Sender<UIToggleEx>.Raise(this, Changed.Invoke);
        }
    }

    public UIEvent Changed = new();

    public void OnClick()
    {
        if (IsActiveAndEnabled)
            Value = !Value;
    }
}
