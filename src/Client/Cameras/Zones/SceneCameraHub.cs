namespace Client.Cameras.Zones;

/// <summary>The movements of the camera that a scene has, for scripts to play.</summary>
[ForScripts]
public sealed class SceneCameraHub : ScriptComponent
{
    private readonly Dictionary<string, CameraAction> _byName = [];

    public CameraAction[] _camActions = [];

    public override void OnCreate()
    {
        foreach (CameraAction action in _camActions)
        {
            if (!_byName.TryAdd(action.name, action))
                Log.Error("相机动作名重复添加！", GameObject);
        }
    }

    /// <summary>None when the scene has no movement of that name.</summary>
    public CameraAction? GetAction(string name) => _byName.GetValueOrDefault(name);
}
