using Engine.Rendering.Views;

namespace Client.Worlds.Water;

/// <summary>Lets the camera on its object make a depth texture, for water that shows its depth.</summary>
[ForScripts]
public sealed class OceanCamera : ScriptComponent
{
    private Camera? _camera;

    public bool UseDepth = true;

    public override void OnStart() => _camera = GetComponent<Camera>();

    public override void OnFrame() => _camera.IfExists()?.DepthTextures = UseDepth ? DepthTextures.Depth : DepthTextures.None;

    /// <summary>For scripts that start the component themselves.</summary>
    public void Start() => OnStart();

    /// <summary>For scripts that have just changed the switch.</summary>
    public void Update() => OnFrame();
}
