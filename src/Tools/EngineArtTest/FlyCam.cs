namespace Tools.EngineArtTest;

/// <summary>Flies from point to point of a <see cref="WaypointCam"/>, round and round.</summary>
public sealed class FlyCam : ScriptComponent
{
    /// <summary>The share of a turn that it takes in a second.</summary>
    public float rotateSpeed = 1f;

    /// <summary>Metres a second.</summary>
    public float moveSpeed = 10f;

    /// <summary>From here on a point counts as reached.</summary>
    public float magnitudeMax = 10f;

    public int waypointIndex;

    public override void OnFrame()
    {
        Transform[] waypoints = WaypointCam.waypoints;
        if (waypoints.Length == 0)
            return;
        waypointIndex %= waypoints.Length; // another way may have fewer points
        Vector3 ahead = waypoints[waypointIndex].Position - Transform.Position;
        if (!ahead.IsZero())
            Transform.Rotation = Rotations.Slerp(Transform.Rotation, Rotations.Look(ahead), Clock.FrameTime * rotateSpeed);
        Transform.Position += Transform.Forward * (moveSpeed * Clock.FrameTime);
        if (ahead.Length() < magnitudeMax)
            waypointIndex = (waypointIndex + 1) % waypoints.Length;
    }
}
