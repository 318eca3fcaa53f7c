using System.Reflection;
using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine.Collisions;

/// <summary>Moves the rigid bodies. They meet each other in the simulation's own world, and the scenery through our colliders.</summary>
/// <remarks>So scenery costs nothing here, and layers, meshes and terrain behave as they do for ray tests.</remarks>
internal sealed class Simulation(PhysicsSystem system) : IBroadPhaseFilter, IDisposable
{
    /// <summary>Longer steps are divided: the solver gets soft beyond this.</summary>
    private const float LongestStep = 0.005f;

    /// <summary>How far above a surface a corner may be to count as resting on it.</summary>
    private const float RestingGap = 0.02f;

    /// <summary>The cosine of the angle up to which two triangles count as one plane.</summary>
    private const float SamePlane = 0.995f;

    private static Task? _innerLoops; // while they are compiled, once for the whole process

    private readonly List<Part> _parts = [];
    private readonly List<Collider> _near = [];
    private readonly List<Contact> _contacts = [];
    private readonly HashSet<(RigidBody, RigidBody)> _joined = [];
    private readonly List<Bounds> _changedScenery = [];
    private Jitter2.World? _world;

    public Vector3 Gravity { get; set; } = new(0f, -9.81f, 0f);

    /// <summary>While the simulation itself moves the objects.</summary>
    public bool IsWriting { get; private set; }

    private Jitter2.World World
    {
        get
        {
            if (_world is null)
            {
                _innerLoops ??= Task.Run(CompileInnerLoops);
                _world = new() { BroadPhaseFilter = this };
                _world.NullBody.Friction = _world.NullBody.Restitution = 0f;
            }
            return _world;
        }
    }

    public void Add(RigidBody body)
    {
        Jitter2.Dynamics.RigidBody simulated = World.CreateRigidBody();
        simulated.Damping = (0f, 0f); // ours
        _parts.Add(new(body, simulated));
        foreach (BodyJoint joint in Scene.World.Active<BodyJoint>())
            joint.NoteNewBody();
    }

    public void Remove(RigidBody body)
    {
        int index = _parts.FindIndex(part => part.Body == body);
        if (index < 0)
            return;
        World.Remove(_parts[index].Simulated);
        _parts.RemoveAt(index);
    }

    public Jitter2.Dynamics.RigidBody? Find(RigidBody? body) => _parts.Find(part => part.Body == body)?.Simulated;

    public T Join<T>(RigidBody first, RigidBody second) where T : Jitter2.Dynamics.Constraints.Constraint, new()
        => World.CreateConstraint<T>(Find(first)!, Find(second)!);

    public void Unjoin(Jitter2.Dynamics.Constraints.Constraint joint)
    {
        if (joint.Handle.IsZero)
            return;
        World.Remove(joint);
    }

    /// <summary>Parts of a joint overlap, so they pass through each other.</summary>
    public void SetJoined(RigidBody first, RigidBody second, bool areJoined)
    {
        foreach ((RigidBody, RigidBody) pair in ((RigidBody, RigidBody)[])[(first, second), (second, first)])
        {
            if (areJoined)
                _joined.Add(pair);
            else
                _joined.Remove(pair);
        }
    }

    public void Step(float seconds)
    {
        if (!_parts.Exists(static part => !part.Body.IsKinematic))
        {
            foreach (Part part in _parts) // nothing to push: the doubles needn't follow
                part.Rest();
            _changedScenery.Clear();
            return;
        }
        foreach (Part part in _parts)
            part.Prepare(seconds);
        foreach (BodyJoint joint in Scene.World.Active<BodyJoint>())
            joint.BringUpToDate();
        World.Gravity = Gravity.ToJitter();
        WakeNearChanges();
        foreach (Part part in _parts)
            MeetScenery(part);
        World.SubstepCount = Math.Max((int)MathF.Ceiling(seconds / LongestStep), 1);
        World.Step(seconds, multiThread: false);
        IsWriting = true;
        foreach (Part part in _parts)
        {
            StopAtScenery(part);
            part.WriteBack();
        }
        IsWriting = false;
    }

    /// <summary>Interpolates the objects between the last two steps, so that they move smoothly at any frame rate.</summary>
    /// <param name="share">0 shows the last step but one, 1 the last one.</param>
    public void ShowBetweenSteps(float share)
    {
        IsWriting = true;
        foreach (Part part in _parts)
            part.Show(share);
        IsWriting = false;
    }

    /// <summary>Tells where scenery comes or goes, so that what rests there is pushed away or falls.</summary>
    public void NoteSceneryChange(in Bounds bounds)
    {
        if (_parts.Count > 0)
            _changedScenery.Add(bounds);
    }

    public void Dispose() => _world?.Dispose();

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy first, IDynamicTreeProxy second)
    {
        if (first is not BodyShape a || second is not BodyShape b)
            return false;
        RigidBody? bodyA = a.Owner.AttachedBody, bodyB = b.Owner.AttachedBody;
        return bodyA is { DetectsCollisions: true } && bodyB is { DetectsCollisions: true }
            && system.LayersCollide(a.Owner.GameObject.Layer, b.Owner.GameObject.Layer)
            && !_joined.Contains((bodyA, bodyB));
    }

    /// <summary>The package's own can't be compiled ahead, and would halt the game at the first touch.</summary>
    private static void CompileInnerLoops()
    {
        const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        foreach (MethodInfo method in typeof(ContactData).Assembly.GetTypes().SelectMany(static type => type.GetMethods(Declared)))
        {
            if ((method.MethodImplementationFlags & MethodImplAttributes.AggressiveOptimization) != 0 && !method.ContainsGenericParameters)
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }

    private void WakeNearChanges()
    {
        foreach (Bounds bounds in _changedScenery)
        {
            foreach (Part part in _parts)
            {
                if (part.Body.IsKinematic || !part.Touches(bounds))
                    continue;
                part.Simulated.ClearContactCache();
                part.Simulated.SetActivationState(true);
            }
        }
        _changedScenery.Clear();
    }

    /// <summary>Tells the solver where a body touches colliders that belong to no body.</summary>
    private void MeetScenery(Part part)
    {
        if (part.Body.IsKinematic || !part.Body.DetectsCollisions || !part.Simulated.IsActive)
            return;
        foreach (BodyShape bodyShape in part.Shapes)
        {
            RoundedBox shape = part.InWorld(bodyShape);
            Vector3 extents = shape.Extents + new Vector3(RestingGap);
            _near.Clear();
            system.Scenery.Collect(shape.Center - extents, shape.Center + extents, _near);
            foreach (Collider collider in _near)
            {
                if (!system.LayersCollide(bodyShape.Owner.GameObject.Layer, collider.GameObject.Layer))
                    continue;
                _contacts.Clear();
                collider.FindContacts(shape, _contacts);
                Vector3 side = default; // of the last contact; the corners that rest on one plane are found once
                foreach (Contact contact in _contacts)
                {
                    Arbiter arbiter = AddContact(part.Simulated, bodyShape, collider, contact);
                    if (shape.Radius == 0f && Vector3.Dot(side, contact.Normal) < SamePlane)
                        AddCorners(arbiter, shape, collider, contact);
                    side = contact.Normal;
                }
            }
        }
    }

    private Arbiter AddContact(Jitter2.Dynamics.RigidBody body, BodyShape bodyShape, Collider collider, in Contact contact)
    {
        // The solver takes the greater value of the two bodies; its world body has none of its own.
        PhysicsMaterial? ours = bodyShape.Owner.MaterialIfAny, theirs = collider.MaterialIfAny;
        body.Restitution = MathF.Max(ours?.Bounciness ?? 0f, theirs?.Bounciness ?? 0f);
        body.Friction = MathF.Sqrt((ours?.Friction ?? PhysicsMaterial.UsualFriction) * (theirs?.Friction ?? PhysicsMaterial.UsualFriction));

        Vector3 normal = contact.Normal;
        World.GetOrCreateArbiter(collider.SimulationId, bodyShape.ShapeId, World.NullBody, body, out Arbiter arbiter);
        Vector3 deepest = contact.Point - normal * contact.Depth;
        World.RegisterContact(arbiter, contact.Point.ToJitter(), deepest.ToJitter(), normal.ToJitter());
        return arbiter;
    }

    /// <summary>A flat side rests on more than one point: looks for more corners by tilting the view a little.</summary>
    private void AddCorners(Arbiter arbiter, in RoundedBox shape, Collider collider, in Contact contact)
    {
        Vector3 normal = contact.Normal;
        Vector3 side = Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Axis.Up : Axis.Right).Normalized();
        Vector3 other = Vector3.Cross(normal, side);
        for (int i = 0; i < 4; i++)
        {
            Vector3 tilt = (i < 2 ? side : other) * (i % 2 == 0 ? 0.1f : -0.1f);
            shape.SupportMap((tilt - normal).ToJitter(), out JVector corner);
            float gap = Vector3.Dot(corner.ToVector3() - contact.Point, normal);
            RayHit below = default;
            if (gap < RestingGap && collider.CastRay(corner.ToVector3() + normal * (0.1f - gap), -normal, 0.2f, ref below))
                World.RegisterContact(arbiter, corner - (normal * gap).ToJitter(), corner, normal.ToJitter());
        }
    }

    /// <summary>Continuous collision: holds back a body that would tunnel through a surface within one step.</summary>
    private void StopAtScenery(Part part)
    {
        if (part.Body.IsKinematic || !part.Body.DetectsCollisions || part.Shapes.Count == 0)
            return;
        Vector3 from = part.LastPosition, to = part.Simulated.Position.ToVector3();
        Vector3 displacement = to - from;
        float length = displacement.Length();
        if (length < part.SmallestExtent)
            return;
        Vector3 direction = displacement / length;
        int layers = system.LayersMetBy(part.Shapes[0].Owner.GameObject.Layer);
        if (!system.CastRayAtScenery(from, direction, length, layers, out RayHit hit))
            return;
        part.Simulated.Position = (hit.Point - direction * part.SmallestExtent).ToJitter();
        Vector3 velocity = part.Simulated.Velocity.ToVector3();
        float into = Vector3.Dot(velocity, hit.Normal);
        float bounciness = MathF.Max(part.Shapes[0].Owner.MaterialIfAny?.Bounciness ?? 0f, hit.Collider!.MaterialIfAny?.Bounciness ?? 0f);
        if (into < 0f)
            part.Simulated.Velocity = (velocity - hit.Normal * into * (1f + bounciness)).ToJitter();
    }

    /// <summary>A rigid body beside its simulated double, which stands at the centre of its shapes.</summary>
    private sealed class Part(RigidBody body, Jitter2.Dynamics.RigidBody simulated)
    {
        /// <summary>Whoever is moved faster than this by code has jumped, in units a second.</summary>
        private const float FastestSteering = 100f;

        private Vector3 _center; // of the shapes, from the object's place, along its axes
        private bool _hasPose;
        private Vector3 _position; // after the last step
        private Quaternion _rotation, _lastRotation;
        private bool _isShown = true; // the object stands exactly there

        public RigidBody Body => body;

        public Jitter2.Dynamics.RigidBody Simulated => simulated;

        public List<BodyShape> Shapes { get; } = [];

        /// <summary>Where the double stood before the step.</summary>
        public Vector3 LastPosition { get; private set; }

        /// <summary>Half the thickness of the thinnest shape.</summary>
        public float SmallestExtent { get; private set; }

        /// <summary>Hands over all that has changed on our side since the last step.</summary>
        public void Prepare(float seconds)
        {
            if (body.IsOutdated)
                MakeShapes();
            MotionType motion = body.IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
            if (simulated.MotionType != motion)
            {
                simulated.MotionType = motion;
                body.HasNewVelocity = body.HasMoved = true;
            }
            if (body.IsKinematic)
                Steer(seconds);
            else if (body.HasMoved)
                TakePose();
            LastPosition = simulated.Position.ToVector3();
            _lastRotation = simulated.Orientation.ToQuaternion();
            if (!body.IsKinematic)
                TakePushes(seconds);
            body.ClearPushes();
        }

        /// <summary>Lets a step pass without the simulation.</summary>
        public void Rest()
        {
            body.ClearPushes();
            body.HasMoved = true; // taking its place wakes the double: what it lay on may have gone meanwhile
            _hasPose = false;
        }

        public RoundedBox InWorld(BodyShape shape)
        {
            RoundedBox turned = shape.Shape.Turned(simulated.Orientation.ToQuaternion());
            return turned.At(turned.Center + simulated.Position.ToVector3());
        }

        public bool Touches(in Bounds bounds)
        {
            Vector3 margin = new(RestingGap * 2f);
            foreach (BodyShape shape in Shapes)
            {
                Bounds own = InWorld(shape).Bounds;
                if (RayMath.BoxesTouch(own.Min - margin, own.Max + margin, bounds.Min, bounds.Max))
                    return true;
            }
            return false;
        }

        /// <summary>Takes over what the step has worked out.</summary>
        public void WriteBack()
        {
            if (body.IsKinematic)
                return;
            body.SetMotion(simulated.Velocity.ToVector3(), simulated.AngularVelocity.ToVector3());
            (_position, _rotation) = (simulated.Position.ToVector3(), simulated.Orientation.ToQuaternion());
            if (simulated.IsActive)
                _isShown = false;
            Show(1f);
        }

        /// <summary>Interpolates the object between its places before and after the last step.</summary>
        public void Show(float share)
        {
            if (body.IsKinematic || body.HasMoved || (_isShown && !simulated.IsActive))
                return;
            _isShown = share >= 1f || !simulated.IsActive;
            Quaternion rotation = _isShown ? _rotation : Quaternion.Slerp(_lastRotation, _rotation, share);
            Vector3 position = _isShown ? _position : Vector3.Lerp(LastPosition, _position, share);
            Transform transform = body.Transform;
            transform.Rotation = rotation;
            transform.Position = position - rotation.Rotate(_center);
            _ = transform.Rotation; // read, so that the next move from outside is noticed
        }

        /// <summary>Jumps to where the object is.</summary>
        private void TakePose()
        {
            Transform transform = body.Transform;
            Quaternion rotation = transform.Rotation;
            simulated.Position = (transform.Position + rotation.Rotate(_center)).ToJitter();
            simulated.Orientation = rotation.ToJitter();
            body.HasMoved = false;
            _hasPose = true;
        }

        /// <summary>Gives a body moved by code the speed that brings it to its object within the step, so that it pushes others.</summary>
        private void Steer(float seconds)
        {
            Transform transform = body.Transform;
            Quaternion rotation = transform.Rotation;
            Vector3 displacement = transform.Position + rotation.Rotate(_center) - simulated.Position.ToVector3();
            if (!_hasPose || displacement.Length() > FastestSteering * seconds)
            {
                TakePose();
                simulated.Velocity = simulated.AngularVelocity = JVector.Zero;
                return;
            }
            Quaternion turn = rotation * Quaternion.Inverse(simulated.Orientation.ToQuaternion());
            if (turn.W < 0f)
                turn = -turn;
            Vector3 axis = new Vector3(turn.X, turn.Y, turn.Z).Normalized();
            float angle = 2f * MathF.Acos(MathF.Min(turn.W, 1f));
            simulated.Velocity = (displacement / seconds).ToJitter();
            simulated.AngularVelocity = (axis * angle / seconds).ToJitter();
            body.HasMoved = false;
        }

        private void TakePushes(float seconds)
        {
            if (body.HasNewVelocity)
            {
                simulated.Velocity = body.Velocity.ToJitter();
                simulated.AngularVelocity = body.AngularVelocity.ToJitter();
                body.HasNewVelocity = false;
            }
            simulated.AffectedByGravity = body.UsesGravity;
            simulated.AllowedMotion = body.FreezesRotation ? MotionAxes.Linear : MotionAxes.All;
            simulated.Damping = (Scalar.Clamp01(body.Drag * seconds), Scalar.Clamp01(body.AngularDrag * seconds));
            Vector3 push = body.Impulse + body.Force * seconds;
            if (push != Vector3.Zero)
                simulated.Velocity += (push / body.Mass).ToJitter();
        }

        private void MakeShapes()
        {
            body.IsOutdated = false;
            simulated.ClearShapes(MassInertiaUpdateMode.Preserve);
            Shapes.Clear();
            Transform transform = body.Transform;
            Vector3 position = transform.Position;
            Quaternion toLocal = Quaternion.Inverse(transform.Rotation);
            List<(Collider Collider, RoundedBox Hull)> hulls = [];
            foreach (Collider collider in body.GetComponentsInChildren<Collider>())
            {
                if (collider.AttachedBody != body || !collider.IsActiveAndEnabled || collider.IsTrigger)
                    continue;
                collider.ReadPose();
                hulls.Add((collider, collider.Hull.From(position).Turned(toLocal)));
            }

            Vector3 oldCenter = _center;
            _center = Vector3.Zero;
            SmallestExtent = float.MaxValue;
            foreach ((_, RoundedBox hull) in hulls)
            {
                _center += hull.Center / hulls.Count;
                SmallestExtent = MathF.Min(SmallestExtent, hull.SmallestExtent);
            }
            foreach ((Collider collider, RoundedBox hull) in hulls)
                Shapes.Add(new(collider, hull.From(_center)));
            simulated.AddShapes(Shapes, MassInertiaUpdateMode.Preserve);
            if (Shapes.Count > 0)
                simulated.SetMassInertia(body.Mass);
            else
                simulated.SetMassInertia(JSymmetricMatrix.Identity * body.Mass, body.Mass);
            body.HasMoved |= oldCenter != _center;
        }
    }
}
