namespace Client.Core;

/// <summary>The one component of its kind in the running world, on an object of its own that survives scene loads.</summary>
internal sealed class Singleton<T> : WorldSystem where T : Component, new()
{
    private T? _component;

    /// <summary>Made at its first use, and anew when somebody has destroyed it.</summary>
    public static T Instance => World.Current.System<Singleton<T>>().Component;

    private T Component => _component = _component.IfExists() ?? new GameObject(typeof(T).Name) { SurvivesSceneLoads = true }.AddComponent<T>();
}
