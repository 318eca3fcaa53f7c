namespace Client.Worlds.SceneTools;

/// <summary>Destroys its object some time after it has started.</summary>
public sealed class DestroyAfterTime : ScriptComponent
{
    /// <summary>Seconds of game time.</summary>
    public float lifetime;

    public override void OnStart() => CallLater(GameObject.Destroy, lifetime);
}
