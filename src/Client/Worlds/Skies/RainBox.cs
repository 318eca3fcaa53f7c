using Engine.Rendering.Renderers;

namespace Client.Worlds.Skies;

/// <summary>A box of rain that falls. Once it has fallen past the ground it goes on top of the next one.</summary>
public sealed class RainBox : ScriptComponent
{
    private RainManager? _manager;

    public override void OnStart()
    {
        _manager = Transform.Parent?.GetComponent<RainManager>();
        if (_manager?.GetPreGennedMesh() is { } mesh && GetComponent<MeshFilter>() is { } filter)
            filter.SharedMesh = mesh;
    }

    public override void OnFrame()
    {
        if (!_manager.Exists())
            return;
        float ground = _manager.followTarget.Exists() ? _manager.followTarget.Transform.Position.Y : -_manager.minYPosition;
        Vector3 position = Transform.Position;
        position.Y -= _manager.fallingSpeed * Clock.FrameTime;
        if (position.Y + _manager.areaHeight < ground)
            position.Y += 2f * _manager.areaHeight;
        Transform.Position = position;
    }
}
