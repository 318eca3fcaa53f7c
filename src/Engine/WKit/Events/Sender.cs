namespace Engine.WKit.Events;

/// <summary>Lets handlers find out which component of a class an event came from.</summary>
public static class Sender<T> where T : class
{
    /// <summary>The component whose event is running; none in between.</summary>
    public static T? Current { get; private set; }

    /// <summary>Raises an event of a component that is the current one meanwhile.</summary>
    public static void Raise(T sender, Action raised)
    {
        T? outer = Current;
        Current = sender;
        Guard.Run(raised, sender);
        Current = outer;
    }
}
