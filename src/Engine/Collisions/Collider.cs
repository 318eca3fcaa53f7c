using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>The shape of an object for ray tests, trigger volumes and rigid bodies.</summary>
/// <remarks>Switched off, it is neither hit nor touched.</remarks>
[ForScripts]
public abstract class Collider : Behaviour
{
    private PhysicsSystem? _system;
    private Action? _noteMove;
    private int _parentChanges; // at the last look for a body

    /// <summary>A volume that tells its components what enters and leaves it, and that nothing bumps into.</summary>
    [Saved]
    public bool IsTrigger { get; set => Set(ref field, value); }

    /// <summary>Friction and bounciness of the surface; this collider's own, made at the first use.</summary>
    public PhysicsMaterial Material
    {
        get => MaterialIfAny ??= new();
        set => MaterialIfAny = value;
    }

    /// <summary>The AABB of the collider in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            ReadPose();
            return WorldBounds;
        }
    }

    /// <summary>The rigid body that this collider is a part of: the nearest one on its object or above it.</summary>
    public RigidBody? AttachedBody { get; private set; }

    /// <summary>The AABB tree that the collider lies in; none while it is switched off.</summary>
    internal BoundsTree<Collider>? Tree { get; set; }

    internal int TreeHandle { get; set; }

    /// <summary>Whether it waits for its new place to be noted.</summary>
    internal bool IsOutdated { get; private set; }

    /// <summary>Whether something other than scenery: a part of a body, or moved since it came into the scene.</summary>
    internal bool CanMove { get; set; }

    /// <summary>Names the collider in the simulation's contacts.</summary>
    internal ulong SimulationId { get; } = Jitter2.World.RequestId();

    internal Bounds WorldBounds { get; private protected set; }

    /// <summary>None when nobody asked for one: the usual values.</summary>
    internal PhysicsMaterial? MaterialIfAny { get; private set; }

    /// <summary>Tests a ray against this collider alone, whatever its layer.</summary>
    public bool RayCast(Ray ray, out RayHit hit, float distance = float.PositiveInfinity)
    {
        hit = default;
        if (!IsActiveAndEnabled || !(distance > 0f) || ray.Direction == Vector3.Zero)
            return false;
        ReadPose();
        return CastRay(ray.Origin, ray.Direction, distance, ref hit);
    }

    public override void OnEnable()
    {
        _system = World.Current.System<PhysicsSystem>();
        Transform.Moved += _noteMove ??= NoteMove;
        AttachedBody = GetComponentInParent<RigidBody>();
        _parentChanges = Transform.ParentChanges;
        CanMove = AttachedBody is not null;
        UpdateShape();
        _system.Add(this);
        AttachedBody?.NoteCollidersChanged();
    }

    public override void OnDisable()
    {
        Transform.Moved -= _noteMove;
        _system?.Remove(this);
        _system = null;
        AttachedBody?.NoteCollidersChanged();
    }

    /// <summary>Reads the placement of the object and works out the shape in the world.</summary>
    internal abstract void UpdateShape();

    /// <summary>Finds where a ray meets the collider; the hit is only written if it does.</summary>
    internal abstract bool CastRay(Vector3 origin, Vector3 direction, float length, ref RayHit hit);

    /// <summary>Finds where a travelling shape first meets the collider; one that overlaps it from the start passes.</summary>
    internal abstract bool CastShape(in RoundedBox shape, Vector3 direction, float length, ref RayHit hit);

    /// <summary>Finds all places where a shape lies in the collider.</summary>
    internal abstract void FindContacts(in RoundedBox shape, List<Contact> contacts);

    internal abstract bool Overlaps(in RoundedBox shape);

    /// <summary>The whole as one simple shape, as trigger volumes see it.</summary>
    internal abstract RoundedBox Hull { get; }

    /// <summary>Lets the shape follow the object at once, for whoever doesn't look for it in the tree.</summary>
    internal void ReadPose()
    {
        if (IsOutdated || !IsActiveAndEnabled)
            UpdateShape();
    }

    internal void NoteUpToDate() => IsOutdated = false;

    /// <summary>Leaves its body, or joins one, after it was hung elsewhere.</summary>
    internal void FollowParents()
    {
        if (_parentChanges == Transform.ParentChanges)
            return;
        _parentChanges = Transform.ParentChanges;
        RigidBody? body = GetComponentInParent<RigidBody>();
        if (body == AttachedBody)
            return;
        AttachedBody?.NoteCollidersChanged();
        body?.NoteCollidersChanged();
        AttachTo(body);
    }

    internal void AttachTo(RigidBody? body)
    {
        AttachedBody = body;
        CanMove |= body is not null;
        _system?.Sort(this);
    }

    /// <summary>Changes the collider itself: its size, kind or place in the object.</summary>
    private protected void Set<T>(ref T field, T value)
    {
        field = value;
        AttachedBody?.NoteCollidersChanged();
        NoteMove();
    }

    private void NoteMove()
    {
        if (IsOutdated || _system is null)
            return;
        IsOutdated = true;
        _system.NoteChange(this);
    }
}
