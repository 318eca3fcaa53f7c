namespace Client.UI.Controls;

/// <summary>What flips a toggle.</summary>
public enum ToggleEventType
{
    PointerDown,
    Click,
}
