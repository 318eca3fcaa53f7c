namespace Tools.EngineArtTest;

/// <summary>The way of a <see cref="FlyCam"/>: its own place, then those of all objects below it.</summary>
public sealed class WaypointCam : ScriptComponent
{
    private static readonly PerWorld<Transform[]> Waypoints = new(static () => []);

    public static Transform[] waypoints { get => Waypoints.Value; private set => Waypoints.Value = value; }

    public override void OnCreate() => waypoints = GetComponentsInChildren<Transform>(includeInactive: true);

    public override void OnDestroy()
    {
        if (waypoints.Contains(Transform)) // another scene may have its own already
            waypoints = [];
    }
}
