namespace Engine.UI.Events;

/// <summary>What a handler learns about an event of the user interface.</summary>
[ForScripts]
public class BaseEventData(EventSystem? eventSystem)
{
    public EventSystem? EventSystem => eventSystem;

    /// <summary>The object that is selected while the event runs.</summary>
    public GameObject? SelectedObject => eventSystem.Exists() ? eventSystem.SelectedObject : null;

    /// <summary>Set by a handler that wants nobody else to act on the event.</summary>
    public bool IsUsed { get; private set; }

    public void Use() => IsUsed = true;

    public void Reset() => IsUsed = false;
}
