namespace Engine.UI.Events;

/// <summary>An event of a control that brings a value.</summary>
/// <remarks>The rules of <see cref="UIEvent"/> hold.</remarks>
public class UIEvent<T> : UIEventBase
{
    private Action<T>[] _listeners = []; // replaced by every change, never changed itself

    [NotForScripts]
    public void AddListener(Action<T> listener) => Add(ref _listeners, listener);

    /// <summary>False when there is no such listener.</summary>
    [NotForScripts]
    public bool RemoveListener(Action<T> listener) => Remove(ref _listeners, listener);

    public override void RemoveAllListeners() => _listeners = [];

    public void Invoke(T value)
    {
        if (Calls.Count > 0)
            RunCalls(value);
        foreach (Action<T> listener in _listeners)
        {
            try
            {
                listener(value);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
