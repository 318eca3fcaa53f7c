namespace Engine.Rigs;

/// <summary>A view that a <see cref="CameraBrain"/> takes while this is on. The one that came last counts.</summary>
public sealed class VirtualCamera : Behaviour, IListed<VirtualCamera>
{
    private bool _isPlaced;

    /// <summary>Whoever the camera goes along with.</summary>
    public Transform? Follow;

    /// <summary>From there to the camera, along the axes of the world. None: the camera stays where it stands and only looks.</summary>
    public Vector3 FollowOffset;

    /// <summary>Whoever the camera looks at.</summary>
    public Transform? LookAt;

    /// <summary>From there to the point that is in the middle of the picture.</summary>
    public Vector3 LookOffset = new(0f, 1.2f, 0f);

    /// <summary>Damping: seconds that the camera is behind a movement.</summary>
    public float Softness = 0.25f;

    public CameraLens Lens = new();

    /// <summary>The way to this view. None: as the brain does it.</summary>
    public BlendDefinition? Blend;

    /// <summary>The one whose view is wanted; none while none is on.</summary>
    internal static VirtualCamera? Live => World.Active<VirtualCamera>().Last;

    public override void OnEnable() => _isPlaced = false;

    /// <summary>Follows those it belongs to, and tells its view.</summary>
    internal CameraView Place(float seconds)
    {
        float fraction = _isPlaced && Softness > 0f ? 1f - MathF.Exp(-seconds / Softness) : 1f;
        _isPlaced = true;
        if (Follow.Exists() && FollowOffset != Vector3.Zero)
            Transform.Position = VectorMath.Lerp(Transform.Position, Follow.Position + FollowOffset, fraction);
        if (LookAt.Exists() && LookAt.Position + LookOffset - Transform.Position is var offset && !offset.IsZero())
            Transform.Rotation = Rotations.Slerp(Transform.Rotation, Rotations.Look(offset), fraction);
        return new(Transform.Position, Transform.Rotation, new(Lens.FieldOfView, Lens.NearPlane, Lens.FarPlane));
    }
}
