using Engine.Scene.Saving;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>Ties a rigid body to another one at a point, like a limb: a ball joint with limits for swing and twist.</summary>
/// <remarks>The pose that the two objects have when the joint comes into action is its rest pose.</remarks>
[ForScripts]
public sealed class BodyJoint : Component, IListed<BodyJoint>
{
    private readonly List<Constraint> _constraints = [];
    private Simulation? _simulation;
    private RigidBody? _body, _other;
    private Matrix4x4 _restPose; // of this object, as seen from the other body
    private bool _isOutdated;

    /// <summary>None: the nearest body above this object.</summary>
    [Saved]
    public RigidBody? ConnectedBody { get; set => Set(ref field, value); }

    /// <summary>The point of this object that stays in place.</summary>
    [Saved]
    public Vector3 Anchor { get; set => Set(ref field, value); }

    /// <summary>The direction along the limb, in the object's own space.</summary>
    [Saved]
    public Vector3 Direction { get; set => Set(ref field, value); } = Axis.Up;

    /// <summary>How far the limb may leave its rest direction, in degrees.</summary>
    [Saved]
    public float SwingLimit { get; set => Set(ref field, value); } = 40f;

    /// <summary>How far the limb may turn about itself to each side, in degrees.</summary>
    [Saved]
    public float TwistLimit { get; set => Set(ref field, value); } = 20f;

    public override void OnEnable()
    {
        _simulation = World.Current.System<PhysicsSystem>().Simulation;
        _isOutdated = true;
        FindBodies();
    }

    public override void OnDisable() => Untie();

    /// <summary>Ties the bodies, or ties them anew after a change.</summary>
    internal void BringUpToDate()
    {
        if (!_isOutdated)
            return;
        _isOutdated = false;
        Untie();
        FindBodies();
        if (!_body.Exists() || !_other.Exists())
        {
            Log.Warning("a joint needs a rigid body on its object and one to hold on to", this);
            return;
        }
        if (_simulation!.Find(_body) is null || _simulation.Find(_other) is null)
            return; // one of them sleeps: its awakening brings us here again
        Matrix4x4 rest = _restPose * _other.Transform.LocalToWorld;
        JVector restAxis = Vector3.TransformNormal(Direction, rest).Normalized().ToJitter();
        JVector axis = Transform.TransformDirection(Direction).Normalized().ToJitter();
        float twistLimit = Math.Clamp(TwistLimit, 1f, 179f);

        BallSocket socket = _simulation.Join<BallSocket>(_other, _body);
        socket.Initialize(Transform.TransformPoint(Anchor).ToJitter());
        socket.Anchor1 = Vector3.Transform(Anchor, rest).ToJitter();
        ConeLimit cone = _simulation.Join<ConeLimit>(_other, _body);
        cone.Initialize(restAxis, axis, AngularLimit.FromDegree(0f, Math.Clamp(SwingLimit, 1f, 179f)));
        TwistAngle twist = _simulation.Join<TwistAngle>(_other, _body);
        twist.Initialize(restAxis, axis, AngularLimit.FromDegree(-twistLimit, twistLimit));
        _constraints.AddRange([socket, cone, twist]);
        _simulation.SetJoined(_other, _body, areJoined: true);
    }

    /// <summary>A body has come into the simulation: maybe the one that was missing.</summary>
    internal void NoteNewBody() => _isOutdated |= _constraints.Count == 0 || _constraints[0].Handle.IsZero;

    private void FindBodies()
    {
        RigidBody? old = _other;
        _body = GetComponent<RigidBody>();
        _other = ConnectedBody.Exists() ? ConnectedBody : Transform.Parent?.GameObject.GetComponentInParent<RigidBody>();
        if (_other.Exists() && _other != old)
            _restPose = Transform.LocalToWorld * _other.Transform.WorldToLocal;
    }

    private void Untie()
    {
        foreach (Constraint constraint in _constraints)
            _simulation!.Unjoin(constraint);
        if (_constraints.Count > 0)
            _simulation!.SetJoined(_other!, _body!, areJoined: false);
        _constraints.Clear();
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        _isOutdated = true;
    }
}
