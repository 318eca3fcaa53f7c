using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>Moves a character by code: it slides along walls, climbs steps and stays on the ground.</summary>
/// <remarks>It is a collider itself, an upright capsule, so rays and trigger volumes notice it.</remarks>
[ForScripts]
public sealed class CharacterMover : ConvexCollider
{
    /// <summary>Kept free between the capsule and what it touches, so that the next move doesn't start in a wall.</summary>
    private const float Gap = 0.01f;

    /// <summary>A corner takes two turns, a pit a third one.</summary>
    private const int MostTurns = 4;

    private readonly List<Collider> _near = [];
    private readonly List<Contact> _contacts = [];
    private float _fallSpeed;

    public CharacterMover() => Center = Axis.Up; // stands on its object's place

    [Saved]
    public float Radius { get; set => Set(ref field, value); } = 0.4f;

    [Saved]
    public float Height { get; set => Set(ref field, value); } = 2f;

    /// <summary>The highest step that it walks up.</summary>
    [Saved]
    public float StepHeight { get; set; } = 0.3f;

    /// <summary>The steepest ground that it walks up, in degrees.</summary>
    [Saved]
    public float SlopeLimit { get; set; } = 50f;

    /// <summary>Whether the last move ended on the ground.</summary>
    public bool IsGrounded { get; private set; }

    private int SolidLayers => Physics.DefaultLayers & World.Current.System<PhysicsSystem>().LayersMetBy(GameObject.Layer);

    /// <summary>Walks at a speed in units a second for the time of this frame, and falls where there is no ground. The height is ignored.</summary>
    /// <returns>Whether it ended on the ground.</returns>
    public bool SimpleMove(Vector3 speed)
    {
        float seconds = Clock.FrameTime;
        _fallSpeed = IsGrounded ? 0f : _fallSpeed + Physics.Gravity.Y * seconds;
        Move(new(speed.X * seconds, (_fallSpeed + (IsGrounded ? Physics.Gravity.Y * seconds : 0f)) * seconds, speed.Z * seconds));
        return IsGrounded;
    }

    /// <summary>Moves by a displacement in the world, as far as nothing solid stops it.</summary>
    public void Move(Vector3 displacement)
    {
        if (!displacement.IsFinite() || !IsActiveAndEnabled)
            return;
        UpdateShape();
        RoundedBox shape = Hull;
        Vector3 start = shape.Center;
        FreeFromWalls(ref shape);
        bool walks = IsGrounded && displacement.Y <= 0f;
        Vector3 flat = displacement.Flat();
        if (walks && flat != Vector3.Zero)
            Walk(ref shape, flat);
        else
            Slide(ref shape, flat);
        IsGrounded = displacement.Y > 0f ? Rise(ref shape, displacement.Y) : Sink(ref shape, -displacement.Y + (walks ? StepHeight : 0f), -displacement.Y);
        Transform.Position += shape.Center - start;
    }

    private protected override RoundedBox ReadShape()
    {
        RoundedBox shape = CapsuleCollider.Shape(Transform, Center, Radius, Height, direction: 1);
        return shape with { HalfY = new(0f, shape.HalfY.Length(), 0f) };
    }

    /// <summary>Tries the displacement one step higher as well, and takes the longer one.</summary>
    private void Walk(ref RoundedBox shape, Vector3 displacement)
    {
        RoundedBox low = shape, high = shape;
        Slide(ref low, displacement);
        Vector3 direction = displacement.Normalized();
        if (Vector3.Dot(low.Center - shape.Center, direction) < displacement.Length() * 0.99f)
        {
            Rise(ref high, StepHeight);
            Slide(ref high, displacement);
            bool landsWell = Sink(ref high, StepHeight * 2f, StepHeight);
            if (landsWell && Vector3.Dot(high.Center - low.Center, direction) > 0.001f)
                low = high;
        }
        shape = low;
    }

    /// <summary>Goes along a level displacement and turns along the walls that it meets.</summary>
    private void Slide(ref RoundedBox shape, Vector3 displacement)
    {
        Vector3 wanted = displacement;
        for (int turn = 0; turn < MostTurns; turn++)
        {
            float length = displacement.Length();
            if (length < 0.0001f)
                return;
            Vector3 direction = displacement / length;
            if (!Cast(shape, direction, length + Gap, out RayHit hit))
            {
                shape.Center += displacement;
                return;
            }
            float free = MathF.Max(hit.Distance - Gap, 0f);
            shape.Center += direction * free;
            displacement -= direction * free;
            bool isGround = IsWalkable(hit.Normal);
            Vector3 normal = isGround ? hit.Normal : hit.Normal.Flat().Normalized(); // steep ground is a wall
            displacement -= normal * MathF.Min(Vector3.Dot(displacement, normal), 0f);
            if (Vector3.Dot(displacement, wanted) <= 0f)
                return; // a corner: no way back
        }
    }

    /// <returns>False: whatever it meets above is no ground.</returns>
    private bool Rise(ref RoundedBox shape, float height)
    {
        if (Cast(shape, Axis.Up, height + Gap, out RayHit hit))
        {
            height = MathF.Max(hit.Distance - Gap, 0f);
            _fallSpeed = MathF.Min(_fallSpeed, 0f);
        }
        shape.Center += Axis.Up * height;
        return false;
    }

    /// <summary>Goes down to the ground.</summary>
    /// <param name="shape">What sinks.</param>
    /// <param name="reach">How far down ground is looked for.</param>
    /// <param name="depth">How far it falls when there is none.</param>
    /// <returns>Whether it stands on ground that isn't too steep.</returns>
    private bool Sink(ref RoundedBox shape, float reach, float depth)
    {
        if (!Cast(shape, -Axis.Up, reach + Gap, out RayHit hit))
        {
            shape.Center -= Axis.Up * depth;
            return false;
        }
        shape.Center -= Axis.Up * (hit.Distance - Gap);
        if (IsWalkable(hit.Normal))
            return true;

        // An edge under the round end looks steep: what counts is whether there is level ground right below.
        Vector3 foot = shape.Center - shape.HalfY;
        if (World.Current.System<PhysicsSystem>().CastRay(foot, -Axis.Up, shape.Radius + StepHeight, SolidLayers, hitTriggers: false, out RayHit below)
            && below.Collider != this && IsWalkable(below.Normal))
            return true;
        Slide(ref shape, hit.Normal.Flat() * MathF.Min(depth, 0.1f));
        return false;
    }

    /// <summary>Pushes the capsule out of what has moved into it, or what it was put into.</summary>
    private void FreeFromWalls(ref RoundedBox shape)
    {
        PhysicsSystem system = World.Current.System<PhysicsSystem>();
        system.BringUpToDate();
        int layers = SolidLayers;
        for (int turn = 0; turn < MostTurns; turn++)
        {
            Vector3 extents = shape.Extents;
            _near.Clear();
            _contacts.Clear();
            system.Scenery.Collect(shape.Center - extents, shape.Center + extents, _near);
            foreach (Collider collider in _near)
            {
                if (collider != this && (layers & (1 << collider.GameObject.Layer)) != 0)
                    collider.FindContacts(shape, _contacts);
            }
            if (_contacts.Count == 0)
                return;
            Contact deepest = _contacts[0];
            foreach (Contact contact in _contacts)
            {
                if (contact.Depth > deepest.Depth)
                    deepest = contact;
            }
            shape.Center += deepest.Normal * (deepest.Depth + Gap);
        }
    }

    private bool Cast(in RoundedBox shape, Vector3 direction, float length, out RayHit hit)
        => World.Current.System<PhysicsSystem>().CastShape(shape, direction, length, SolidLayers, hitTriggers: false, this, out hit);

    private bool IsWalkable(Vector3 normal) => normal.Y >= MathF.Cos(SlopeLimit * Scalar.DegreesToRadians);
}
