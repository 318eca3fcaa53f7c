using Engine.Scene.Saving;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.WKit.Controls;

/// <summary>Is on or off, and changes with each click. In a group only one is on.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public sealed class WKToggle : ScriptComponent
{
    /// <summary>The toggle whose <see cref="Changed"/> is running.</summary>
    public static WKToggle? Current => Sender<WKToggle>.Current;

    /// <summary>Toggles of one panel with the same number switch each other off; 0: in no group.</summary>
    [Saved]
    public int Group { get; set; }

    /// <summary>Is seen while the toggle is on.</summary>
    [Saved]
    public WKWidget? Mark
    {
        get => field.IfExists();
        set
        {
            field = value;
            ShowMark();
        }
    }

    [Saved]
    public bool Value
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            ShowMark();
            SwitchOthersOff();
            if (IsActiveAndEnabled)
                Sender<WKToggle>.Raise(this, Changed.Invoke);
        }
    }

    [Saved]
    public UIEvent Changed { get; set; } = new();

    public override void OnEnable()
    {
        ShowMark();
        SwitchOthersOff(); // the copy of one that is on
    }

    /// <summary>The one of a group that is on stays so.</summary>
    public void OnClick()
    {
        if (IsActiveAndEnabled && (Group == 0 || !Value))
            Value = !Value;
    }

    private void ShowMark() => Mark?.Enabled = Value;

    private void SwitchOthersOff()
    {
        if (!Value || Group == 0 || !GameObject.IsInWorld)
            return;
        WKPanel? panel = GetComponentInParent<WKPanel>();
        foreach (WKToggle other in panel?.GetComponentsInChildren<WKToggle>(includeInactive: true) ?? [])
        {
            if (other != this && other.Group == Group && other.GetComponentInParent<WKPanel>() == panel)
                other.Value = false;
        }
    }
}
