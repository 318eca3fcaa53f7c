namespace Client.Chat.Voice;

/// <summary>The front end of the voice chat, on an object of its own that lives for the whole run.</summary>
public sealed class VoxmChat : ScriptComponent
{
    private static VoxmChat? _instance;

    /// <summary>Made at its first use.</summary>
    public static VoxmChat Instance
        => _instance.Exists() ? _instance : _instance = new GameObject(nameof(VoxmChat)) { SurvivesSceneLoads = true }.AddComponent<VoxmChat>();
}
