namespace Client.UI.Events;

/// <summary>Remembers which panel hears a control of the widget toolkit.</summary>
public sealed class GUITouch : ScriptComponent
{
    public GUIMsgHandler? msgHandler { get => field.IfExists(); set; }
}
