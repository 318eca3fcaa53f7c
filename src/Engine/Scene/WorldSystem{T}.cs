namespace Engine.Scene;

/// <summary>A <see cref="WorldSystem"/> that everybody may ask for.</summary>
/// <typeparam name="TSelf">The system's own class.</typeparam>
public abstract class WorldSystem<TSelf> : WorldSystem where TSelf : WorldSystem<TSelf>, new()
{
    /// <summary>That of the running world.</summary>
    public static TSelf Instance => World.Current.System<TSelf>();
}
