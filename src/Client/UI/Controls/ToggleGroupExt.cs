using Engine.UI.Controls;

namespace Client.UI.Controls;

/// <summary>A group of toggles under the names that panels and scripts of this game know.</summary>
[ForScripts]
public sealed class ToggleGroupExt : ToggleGroup
{
    public bool allowSwitchOff { get => AllowSwitchOff; set => AllowSwitchOff = value; }
}
