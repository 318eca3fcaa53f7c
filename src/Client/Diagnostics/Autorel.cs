namespace Client.Diagnostics;

/// <summary>Lets the publisher's test tool play the game, on an object of its own.</summary>
public sealed class Autorel : ScriptComponent
{
    private static Autorel? _instance;

    /// <summary>The one in the scene, or a new one.</summary>
    public static Autorel Instance
        => _instance.Exists() ? _instance
            : _instance = GameObject.Find(nameof(Autorel))?.GetComponent<Autorel>() ?? new GameObject(nameof(Autorel)).AddComponent<Autorel>();
}
