namespace Client.UI.Motion;

/// <summary>Follows another object, faster or slower than that goes: for layers that lie at different depths.</summary>
public sealed class EUIDragFollow : ScriptComponent
{
    public Transform? followRoot;

    /// <summary>How much of the way it copies, to the side and upwards.</summary>
    public Vector2 followRate = Vector2.One;

    private Vector3 _start, _rootStart, _lastRoot;

    public override void OnStart()
    {
        _start = Transform.Position;
        if (followRoot.Exists())
            _rootStart = followRoot.Position;
    }

    public override void OnFrame()
    {
        if (!followRoot.Exists() || followRoot.Position == _lastRoot)
            return;
        _lastRoot = followRoot.Position;
        Transform.Position = new((_lastRoot - _rootStart).AsVector2() * followRate + _start.AsVector2(), 0f);
    }
}
