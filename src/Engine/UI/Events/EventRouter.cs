namespace Engine.UI.Events;

/// <summary>Brings events to the components that handle them.</summary>
/// <remarks>
/// An event reaches every enabled component of its target that has the handler. Where an event looks for its target
/// itself, that is the object it happened on or the nearest one above with such a handler: a button without drag handlers
/// leaves drags to the scroll view around it.
/// </remarks>
public static class EventRouter
{
    /// <summary>Calls all handlers of one kind on an object; an exception ends only the handler that threw it.</summary>
    /// <returns>Whether there was one.</returns>
    public static bool Send<THandler, TData>(GameObject? target, TData data, Action<THandler, TData> call)
        where THandler : class where TData : BaseEventData
    {
        if (!target.Exists() || !target.ActiveInHierarchy)
            return false;
        THandler[] handlers = System.Buffers.ArrayPool<THandler>.Shared.Rent(Math.Max(target.Components.Count, 1));
        int count = 0;
        foreach (THandler handler in target.Enabled<THandler>()) // first all: handlers may add and remove components
            handlers[count++] = handler;
        for (int i = 0; i < count; i++)
            Guard.Run(handlers[i], data, call);
        System.Buffers.ArrayPool<THandler>.Shared.Return(handlers, clearArray: true);
        return count > 0;
    }

    /// <summary>Sends an event to an object or the nearest one above it that handles this kind.</summary>
    /// <returns>Who took it; none when nobody does.</returns>
    public static GameObject? SendUp<THandler, TData>(GameObject? start, TData data, Action<THandler, TData> call)
        where THandler : class where TData : BaseEventData
    {
        GameObject? target = FindHandler<THandler>(start);
        Send(target, data, call);
        return target;
    }

    /// <summary>The object itself or the nearest one above it that handles a kind of event; none when nobody does.</summary>
    public static GameObject? FindHandler<THandler>(GameObject? start) where THandler : class
        => start.Exists() && start.ActiveInHierarchy ? (start.FindEnabled<THandler>() as Component)?.GameObject : null;
}
