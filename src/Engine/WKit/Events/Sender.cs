using Engine.UI.Events;

namespace Engine.WKit.Events;

/// <summary>Lets handlers find out which component an event came from.</summary>
internal static class Sender
{
    /// <summary>Raises an event of a component that is the current one of its class meanwhile.</summary>
    public static void Raise<T>(this T sender, UIEvent raised, ref T? current) where T : class
    {
        T? outer = current;
        current = sender;
        raised.Invoke();
        current = outer;
    }
}
