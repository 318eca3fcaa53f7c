/*
 * Keeps the registered toggles and switches the others off when one goes on. Control runs both
 * ways: the group calls Toggle.Set with false, and an active toggle then asks AnyTogglesOn and
 * AllowSwitchOff whether it may stay off.
 */
using Engine.Scene.Saving;

namespace Engine.UI.Controls;

/// <summary>Toggles of which one at most is on.</summary>
[ForScripts]
public class ToggleGroup : UIComponent
{
    private readonly List<Toggle> _toggles = [];

    /// <summary>Whether all of them may be off.</summary>
    [Saved]
    public bool AllowSwitchOff { get; set; }

    public bool AnyTogglesOn() => _toggles.Exists(toggle => toggle.IsOn);

    public List<Toggle> ActiveToggles() => _toggles.FindAll(toggle => toggle.IsOn);

    public void SetAllTogglesOff(bool notify = true)
    {
        bool allowed = AllowSwitchOff;
        // Otherwise the last toggle to go off would find no other on and switch itself back on.
        AllowSwitchOff = true;
        foreach (Toggle toggle in _toggles.ToArray())
            toggle.Set(false, notify);
        AllowSwitchOff = allowed;
    }

    public void RegisterToggle(Toggle toggle)
    {
        if (toggle.Exists() && !_toggles.Contains(toggle))
            _toggles.Add(toggle);
    }

    public void UnregisterToggle(Toggle toggle) => _toggles.Remove(toggle);

    /// <summary>Switches the others off.</summary>
    public void NotifyToggleOn(Toggle toggle)
    {
        if (!_toggles.Contains(toggle))
            throw new ArgumentException($"Toggle {toggle} is not part of ToggleGroup {this}");
        SwitchOthersOff(toggle);
    }

    internal void SwitchOthersOff(Toggle toggle, bool notify = true)
    {
        // Goes through a copy, since listeners of the event may register or unregister toggles
        // meanwhile.
        foreach (Toggle other in _toggles.ToArray())
        {
            if (other != toggle)
                other.Set(false, notify);
        }
    }
}
