namespace Client.Actors.Looks;

/// <summary>A joint, such as a shoulder, that doesn't go along when the back below it bends.</summary>
public sealed class NonAffectedJoints
{
    public Transform? joint;

    /// <summary>How much of the bend it keeps: 0 nothing, 1 all of it.</summary>
    public float effect;

    internal BentBone? Bone;
    internal Vector3 Offset;
}
