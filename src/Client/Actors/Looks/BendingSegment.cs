namespace Client.Actors.Looks;

/// <summary>A chain of bones that bends towards what somebody looks at. Angles in degrees.</summary>
public sealed class BendingSegment
{
    /// <summary>The bone nearest to the body.</summary>
    public Transform? firstTransform;

    public Transform? lastTransform;

    /// <summary>Dead zone: up to this angle the chain doesn't bend.</summary>
    public float thresholdAngleDifference;

    /// <summary>How much of the rest it follows.</summary>
    public float bendingMultiplier = 0.6f;

    /// <summary>How far beside the target the chain may look, at most.</summary>
    public float maxAngleDifference = 30f;

    public float maxBendingAngle = 80f;

    /// <summary>A second; the higher, the sooner it follows.</summary>
    public float responsiveness = 5f;

    internal readonly List<BentBone> Chain = []; // the last bone first
    internal float AngleH, AngleV;
    internal Vector3 Up, LookReference, UpReference; // in the space of the chain's parent
}
