namespace Engine.UI.Controls;

public enum ScrollbarVisibility
{
    Always,

    /// <summary>Only while there is something to scroll.</summary>
    AutoHide,

    /// <summary>Only while there is something to scroll; the view takes its room meanwhile.</summary>
    AutoHideExpandView,
}
