namespace Client.Core;

/// <summary>The one component of its kind in the running world.</summary>
public sealed class Singleton<T> : WorldSystem where T : Component
{
    private T? _component;

    /// <summary>Made at its first use, on an object of its own that survives scene loads, and anew when somebody has destroyed it.</summary>
    public static T Instance => FindOr(static () => new GameObject(typeof(T).Name) { SurvivesSceneLoads = true }.AddComponent<T>());

    /// <summary>The one that has said so last; none when it has been destroyed.</summary>
    public static T? Current { get => Running._component.IfExists(); set => Running._component = value; }

    private static Singleton<T> Running => World.Current.System<Singleton<T>>();

    /// <summary>The one that a scene has brought along, or else one that is made for it.</summary>
    public static T FindOr(Func<T> make)
    {
        Singleton<T> own = Running;
        return own._component = own._component.IfExists() ?? GameObject.FindAny<T>() ?? make();
    }
}
