using Engine.Scene.Saving;
using Engine.UI;

namespace Client.UI.Controls;

/// <summary>Toggles of which one at most is on.</summary>
[ForScripts]
public sealed class ToggleGroupExt : UIComponent
{
    private readonly List<ToggleExt> _toggles = [];

    /// <summary>Whether all of them may be off.</summary>
    [Saved]
    public bool allowSwitchOff { get; set; }

    /// <summary>Switches the others off.</summary>
    public void NotifyToggleOn(ToggleExt toggle)
    {
        if (!_toggles.Contains(toggle))
            throw new ArgumentException($"Toggle {toggle} is not part of ToggleGroup {this}");
        foreach (ToggleExt other in _toggles.ToArray())
        {
            if (other != toggle)
                other.isOn = false;
        }
    }

    public void RegisterToggle(ToggleExt toggle)
    {
        if (!_toggles.Contains(toggle))
            _toggles.Add(toggle);
    }

    public void UnregisterToggle(ToggleExt toggle) => _toggles.Remove(toggle);

    public bool AnyTogglesOn() => _toggles.Exists(toggle => toggle.isOn);

    public List<ToggleExt> ActiveToggles() => _toggles.FindAll(toggle => toggle.isOn);

    /// <summary>Works whether all may be off or not.</summary>
    public void SetAllTogglesOff()
    {
        bool allowed = allowSwitchOff;
        allowSwitchOff = true;
        foreach (ToggleExt toggle in _toggles.ToArray())
            toggle.isOn = false;
        allowSwitchOff = allowed;
    }
}
