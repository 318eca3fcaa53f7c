namespace Client.Actors.Looks;

/// <summary>Look-at: turns back, neck and head towards a target, by default the player, on top of the animation.</summary>
[ForScripts(OnlyMarked = true)]
[LateOrder(1)] // once everybody is in place
public sealed class HeadLookController : ScriptComponent
{
    private const float SearchInterval = 0.2f; // seconds

    /// <summary>What the angles refer to; the model itself when it isn't set.</summary>
    public Transform? rootNode;

    public List<BendingSegment> segments = [];
    public List<NonAffectedJoints> nonAffectedJoints = [];

    /// <summary>Where the model looks without bending, seen from the root.</summary>
    public Vector3 headLookVector = Axis.Forward;

    public Vector3 headUpVector = Axis.Up;

    /// <summary>How much the bends count now, 0 to 1.</summary>
    public float effect = 1f;

    /// <summary>Bends the pose of the start instead of the animated one.</summary>
    public bool overrideAnimation;

    /// <summary>The names of animations that look past the target, for templates and scripts.</summary>
    public List<string> AimOnAnimaName = [];

    private readonly HashSet<string> _aimStopNames = [];
    private float _aimWeight = 1f, _searchTime;

    /// <summary>What is looked at; the player when nobody else is given.</summary>
    [ForScripts]
    public Transform? target;

    /// <summary>Off: the model looks where its animation does.</summary>
    [ForScripts]
    public bool aimStatus { get; set => (field, _aimWeight) = (value, value ? 1f : 0f); } = true;

    [ForScripts]
    public void ClearAimStopAnimaNames() => _aimStopNames.Clear();

    [ForScripts]
    public void AddAimStopAnimaName(string name) => _aimStopNames.Add(name);

    public override void OnStart()
    {
        rootNode ??= Transform;
        foreach (BendingSegment segment in segments)
            Prepare(segment);
        foreach (NonAffectedJoints joint in nonAffectedJoints)
            joint.Bone = joint.joint.Exists() ? new(joint.joint) : null;
    }

    public override void OnLateFrame()
    {
        float seconds = Clock.FrameTime;
        FindTarget(seconds);
        ForEachBone(static bone => bone.Straighten());
        if (!target.Exists())
            return;
        effect = Scalar.LerpClamped(effect, _aimWeight, seconds * 10f);
        foreach (NonAffectedJoints joint in nonAffectedJoints)
            joint.Offset = OffsetOf(joint.joint);
        foreach (BendingSegment segment in segments)
        {
            if (segment.Chain.Count > 0 && segment.firstTransform.Exists() && segment.lastTransform.Exists())
                Bend(segment, target.Position, seconds);
        }
        foreach (NonAffectedJoints joint in nonAffectedJoints)
            Keep(joint);
        ForEachBone(static bone => bone.Note());
    }

    private void ForEachBone(Action<BentBone> action)
    {
        foreach (BendingSegment segment in segments)
            segment.Chain.ForEach(action);
        foreach (NonAffectedJoints joint in nonAffectedJoints)
        {
            if (joint.Bone is { } bone)
                action(bone);
        }
    }

    private void FindTarget(float seconds)
    {
        _searchTime += seconds;
        if (_searchTime < SearchInterval)
            return;
        _searchTime = 0f;
        if (!target.Exists() && GameObject.Find("HostPlayer") is { } player && player != GameObject) // nobody looks at himself
            target = player.Transform;
    }

    private void Prepare(BendingSegment segment)
    {
        segment.Chain.Clear();
        if (!segment.firstTransform.Exists() || !segment.lastTransform.Exists())
            return;
        Quaternion toParent = Quaternion.Inverse(ParentRotation(segment.firstTransform)) * rootNode!.Rotation;
        segment.LookReference = toParent.Rotate(headLookVector.Normalized());
        segment.Up = segment.UpReference = toParent.Rotate(headUpVector.Normalized());
        segment.AngleH = segment.AngleV = 0f;
        for (Transform? bone = segment.lastTransform; bone is not null; bone = bone == segment.firstTransform ? null : bone.Parent)
            segment.Chain.Add(new(bone));
    }

    private void Bend(BendingSegment segment, Vector3 goal, float seconds)
    {
        if (overrideAnimation)
            segment.Chain.ForEach(static bone => bone.GoToStart());
        Quaternion parent = ParentRotation(segment.firstTransform!);
        Vector3 look = segment.LookReference, up = segment.UpReference;
        Vector3 direction = Quaternion.Inverse(parent).Rotate((goal - segment.lastTransform!.Position).Normalized());
        Vector3 level = direction - Vector3.Dot(direction, up) * up;
        float turn = Limit(AngleAround(up, look, direction), segment), nod = Limit(AngleAround(Vector3.Cross(up, direction), level, direction), segment);
        segment.AngleH = Scalar.LerpClamped(segment.AngleH, turn, seconds * segment.responsiveness);
        segment.AngleV = Scalar.LerpClamped(segment.AngleV, nod, seconds * segment.responsiveness);

        Quaternion bend = Rotations.AngleAxis(segment.AngleH, up) * Rotations.AngleAxis(segment.AngleV, Vector3.Cross(up, look));
        Vector3 newLook = bend.Rotate(look), newUp = up;
        VectorMath.OrthoNormalize(ref newLook, ref newUp);
        segment.Up = VectorMath.Slerp(segment.Up, newUp, seconds * 5f);
        VectorMath.OrthoNormalize(ref newLook, ref segment.Up);

        Quaternion whole = parent * Rotations.Look(newLook, segment.Up) * Quaternion.Inverse(parent * Rotations.Look(look, up));
        Quaternion step = Rotations.Slerp(Quaternion.Identity, whole, effect / segment.Chain.Count);
        foreach (BentBone bent in segment.Chain)
            bent.Bone.IfExists()?.Rotation = step * bent.Bone.Rotation;
    }

    /// <summary>Takes back as much of the bend as the joint doesn't go along with.</summary>
    private static void Keep(NonAffectedJoints joint)
    {
        if (!joint.joint.Exists())
            return;
        Vector3 offset = OffsetOf(joint.joint);
        Vector3 wanted = VectorMath.Slerp(joint.Offset, offset, joint.effect);
        joint.joint.Rotation = Rotations.FromTo(offset, wanted) * joint.joint.Rotation;
    }

    /// <summary>From a joint to its first child.</summary>
    private static Vector3 OffsetOf(Transform? joint)
        => joint.Exists() && joint.ChildCount > 0 ? joint.GetChild(0).Position - joint.Position : Vector3.Zero;

    private static Quaternion ParentRotation(Transform bone) => bone.Parent?.Rotation ?? Quaternion.Identity;

    /// <summary>The turn about an axis that brings one direction over the other, -180 to 180.</summary>
    private static float AngleAround(Vector3 axis, Vector3 from, Vector3 to)
    {
        axis = axis.Normalized();
        from -= Vector3.Dot(from, axis) * axis;
        to -= Vector3.Dot(to, axis) * axis;
        float angle = VectorMath.Angle(from, to);
        return Vector3.Dot(axis, Vector3.Cross(from, to)) < 0f ? -angle : angle;
    }

    private static float Limit(float angle, BendingSegment segment)
    {
        float size = MathF.Abs(angle), past = MathF.Max(0f, size - segment.thresholdAngleDifference);
        float bent = MathF.Max(past * MathF.Abs(segment.bendingMultiplier), size - segment.maxAngleDifference);
        return MathF.Min(bent, MathF.Abs(segment.maxBendingAngle)) * MathF.Sign(angle) * MathF.Sign(segment.bendingMultiplier);
    }
}
