using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>Lets an object with its colliders fall, bounce and be pushed.</summary>
/// <remarks>The colliders on the object and below it, down to the next body, are its parts.</remarks>
[ForScripts]
public sealed class RigidBody : Component
{
    private Simulation? _simulation;
    private Action? _noteMove;

    /// <summary>In kilograms.</summary>
    [Saved]
    public float Mass
    {
        get;
        set
        {
            field = Math.Clamp(value, 0.001f, 1e6f);
            IsOutdated = true;
        }
    } = 1f;

    [Saved]
    public bool UsesGravity { get; set; } = true;

    /// <summary>Moved by code and animation alone; it pushes others but is never pushed.</summary>
    [Saved]
    public bool IsKinematic
    {
        get;
        set
        {
            field = value;
            if (value)
                Velocity = AngularVelocity = Vector3.Zero; // else it would fly on when it is let go
        }
    }

    /// <summary>Freezes the rotation.</summary>
    [Saved]
    public bool FreezesRotation { get; set; }

    /// <summary>Off: nothing bumps into the body.</summary>
    [Saved]
    public bool DetectsCollisions { get; set; } = true;

    /// <summary>Linear damping: the share of its speed that the body loses in a second.</summary>
    [Saved]
    public float Drag { get; set; }

    /// <summary>Angular damping: the share of its spin that the body loses in a second.</summary>
    [Saved]
    public float AngularDrag { get; set; } = 0.05f;

    /// <summary>In units a second.</summary>
    public Vector3 Velocity { get; set => SetVelocity(ref field, value); }

    /// <summary>Angular velocity: the axis of the spin, as long as its speed in radians a second.</summary>
    public Vector3 AngularVelocity { get; set => SetVelocity(ref field, value); }

    /// <summary>Velocities that the simulation hasn't taken over yet.</summary>
    internal bool HasNewVelocity { get; set; }

    /// <summary>Shapes or mass have changed.</summary>
    internal bool IsOutdated { get; set; } = true;

    /// <summary>Somebody other than the simulation has moved the object.</summary>
    internal bool HasMoved { get; set; } = true;

    /// <summary>Pushes since the last step. They wait here while the body is kinematic until the end of that step.</summary>
    internal Vector3 Force { get; private set; }

    internal Vector3 Impulse { get; private set; }

    /// <summary>Adds a force for the next step; call it each fixed step to go on pushing.</summary>
    public void AddForce(Vector3 force) => Force += FiniteOrZero(force);

    /// <summary>Like <see cref="AddForce"/>, along the object's own axes.</summary>
    public void AddLocalForce(Vector3 force) => AddForce(Transform.TransformDirection(force));

    /// <summary>Changes the velocity at once by an impulse, divided by the mass.</summary>
    public void AddImpulse(Vector3 impulse) => Impulse += FiniteOrZero(impulse);

    public override void OnEnable()
    {
        PhysicsSystem system = World.Current.System<PhysicsSystem>();
        _simulation = system.Simulation;
        Transform.Moved += _noteMove ??= NoteMove;
        foreach (Collider collider in GetComponentsInChildren<Collider>())
        {
            if (collider.GetComponentInParent<RigidBody>() == this)
                collider.AttachTo(this);
        }
        HasMoved = IsOutdated = HasNewVelocity = true;
        _simulation.Add(this);
    }

    public override void OnDisable()
    {
        Transform.Moved -= _noteMove;
        foreach (Collider collider in GetComponentsInChildren<Collider>(includeInactive: true))
        {
            if (collider.AttachedBody == this)
                collider.AttachTo(null);
        }
        _simulation?.Remove(this);
        _simulation = null;
    }

    internal void NoteCollidersChanged() => IsOutdated = true;

    internal void ClearPushes() => Force = Impulse = Vector3.Zero;

    /// <summary>Takes over what the simulation worked out.</summary>
    internal void SetMotion(Vector3 velocity, Vector3 angularVelocity)
    {
        Velocity = velocity;
        AngularVelocity = angularVelocity;
        HasNewVelocity = false;
    }

    private void SetVelocity(ref Vector3 field, Vector3 value)
    {
        if (!value.IsFinite())
            return;
        field = value;
        HasNewVelocity = true;
    }

    private void NoteMove() => HasMoved |= _simulation is { IsWriting: false };

    private static Vector3 FiniteOrZero(Vector3 value) => value.IsFinite() ? value : Vector3.Zero;
}
