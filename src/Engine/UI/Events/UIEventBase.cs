using Engine.Scene.Saving;

namespace Engine.UI.Events;

/// <summary>What all events of controls share: the calls bound in the scene file.</summary>
[ForScripts]
public abstract class UIEventBase
{
    /// <summary>Methods of components that the scene file binds to this event. They run before the listeners.</summary>
    [Saved]
    public List<BoundCall> Calls { get; set; } = [];

    /// <summary>The component whose event this is, once a script has asked for it there.</summary>
    [NotForScripts]
    public Component? Owner { get; set; }

    public abstract void RemoveAllListeners();

    private protected void RunCalls(object? value)
    {
        for (int i = 0; i < Calls.Count; i++)
            Calls[i].Run(value);
    }

    private protected static void Add<T>(ref T[] listeners, T listener) where T : Delegate
    {
        ArgumentNullException.ThrowIfNull(listener);
        listeners = [.. listeners, listener];
    }

    /// <summary>Takes out the first listener that is the same method of the same object; false when there is none.</summary>
    private protected static bool Remove<T>(ref T[] listeners, T listener) where T : Delegate
    {
        int index = Array.IndexOf(listeners, listener);
        if (index < 0)
            return false;
        listeners = [.. listeners[..index], .. listeners[(index + 1)..]];
        return true;
    }
}
