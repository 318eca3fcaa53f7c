namespace Engine.UI.Events;

/// <summary>An event of a control that says only that something happened.</summary>
/// <remarks>
/// Listeners may come and go while the event runs; a change counts from the next time on. An exception ends only the
/// listener that threw it.
/// </remarks>
[ForScripts]
public class UIEvent : UIEventBase
{
    private Action[] _listeners = []; // replaced by every change, never changed itself

    [NotForScripts]
    public void AddListener(Action listener) => Add(ref _listeners, listener);

    /// <summary>False when there is no such listener.</summary>
    [NotForScripts]
    public bool RemoveListener(Action listener) => Remove(ref _listeners, listener);

    public override void RemoveAllListeners() => _listeners = [];

    public void Invoke()
    {
        RunCalls(value: null);
        foreach (Action listener in _listeners)
            Guard.Run(listener);
    }
}
