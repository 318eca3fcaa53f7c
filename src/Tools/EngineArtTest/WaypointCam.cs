namespace Tools.EngineArtTest;

/// <summary>The way of a <see cref="FlyCam"/>: its own place, then those of all objects below it.</summary>
public sealed class WaypointCam : ScriptComponent
{
    public static Transform[] waypoints { get => Running.Waypoints; private set => Running.Waypoints = value; }

    private static State Running => World.Current.System<State>();

    public override void OnCreate() => waypoints = GetComponentsInChildren<Transform>(includeInactive: true);

    public override void OnDestroy()
    {
        if (waypoints.Contains(Transform)) // another scene may have its own already
            waypoints = [];
    }

    private sealed class State : WorldSystem
    {
        public Transform[] Waypoints = [];
    }
}
