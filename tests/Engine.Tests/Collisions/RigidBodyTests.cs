/*
 * Checks how RigidBody and BodyJoint behave over time: falling, resting, bouncing, pushing,
 * hanging, and being switched or moved by code. A test builds its scene with Ground and Body, lets
 * Run advance the world in fixed steps, and then looks at positions and speeds. Tolerances are
 * wide where the result depends on the solver. Shapes keep their default size of one unit unless
 * set, so a body at rest on the ground has its center at 0.5.
 */
using Engine.Collisions;

namespace Engine.Tests.Collisions;

public sealed class RigidBodyTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FallingBoxComesToRestOnTheGround(bool onTerrain)
    {
        Ground(onTerrain);
        RigidBody body = Body<BoxCollider>(new(0.3f, 5f, 0.2f));
        body.Transform.EulerAngles = new(10f, 20f, 5f);
        Run(6f);
        Assert.Equal(0.5f, body.Transform.Position.Y, 0.03f);
        // The tilted box may come down on any face, so its up axis may end vertical or level.
        // Anything in between means that it balances on an edge or a corner.
        Assert.True(body.Transform.Up.Y > 0.99f || MathF.Abs(body.Transform.Up.Y) < 0.05f, $"stands on an edge: {body.Transform.Up}");
        Assert.True(body.Velocity.Length() < 0.05f);
    }

    /// <summary>
    /// The terrain is a surface without thickness. At 200 units a second the ball can be above it
    /// in one step and far below in the next, so checking overlaps at the end of a step is not
    /// enough.
    /// </summary>
    [Fact]
    public void FastBodyDoesNotGoThroughAThinFloor()
    {
        Ground(onTerrain: true);
        RigidBody body = Body<SphereCollider>(new(0f, 50f, 0f));
        body.Velocity = new(0f, -200f, 0f);
        Run(3f);
        Assert.Equal(0.5f, body.Transform.Position.Y, 0.05f);
    }

    [Fact]
    public void FastBodyPassesWhatItsLayerIgnores()
    {
        Ground(onTerrain: true).GameObject.Layer = Layers.Water;
        Physics.SetLayersCollide(Layers.Default, Layers.Water, false);
        RigidBody body = Body<SphereCollider>(new(0f, 5f, 0f));
        body.Velocity = new(0f, -200f, 0f);
        Run(0.1f);
        // In 0.1 s the ball covers at least 20 units, from 5 to about -15, unless the sweep for
        // fast bodies stops it in spite of the layers.
        Assert.True(body.Transform.Position.Y < -10f);
    }

    [Fact]
    public void MovingSceneryCostsNothingWhileNoBodyIsFree()
    {
        Transform lift = Ground(onTerrain: false).Transform;
        RigidBody body = Body<BoxCollider>(new(0f, 0.5f, 0f));
        // The body settles first, so it is in contact with the lift when it becomes kinematic.
        Run(3f);
        body.IsKinematic = true;
        // Runs the same work once before counting, so that one-time allocations are not measured.
        Run(0.1f, () => lift.Position -= new Vector3(0f, 0.001f, 0f));
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run(20f, () => lift.Position -= new Vector3(0f, 0.001f, 0f));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000); // less than an object a frame
        // A kinematic body does not follow the sinking floor.
        Assert.Equal(0.5f, body.Transform.Position.Y, 0.03f);
        body.IsKinematic = false;
        Run(3f);
        // The lift's center is half a unit below its top and the body's center half a unit above
        // it, which makes 1.
        Assert.Equal(lift.Position.Y + 1f, body.Transform.Position.Y, 0.03f); // it has fallen after the floor
    }

    [Fact]
    public void ImpulseChangesTheSpeedAtOnceAndBouncyGroundGivesItBack()
    {
        Collider ground = Ground(onTerrain: false);
        ground.Material.Bounciness = 1f;
        RigidBody body = Body<SphereCollider>(new(0f, 3f, 0f));
        body.Mass = 2f;
        float highest = 0f;
        // Heights count only while the ball rises, so the start at 3 is left out and the value is
        // that of the bounce. With full bounciness it must come back close to 3.
        Run(1.2f, () => highest = body.Velocity.Y > 0f ? MathF.Max(highest, body.Transform.Position.Y) : highest);
        Assert.InRange(highest, 2.3f, 3.1f);

        body.UsesGravity = false;
        body.Velocity = Vector3.Zero;
        body.AddImpulse(new(4f, 0f, 0f));
        Run(1f);
        // Speed gained is impulse over mass, 4 / 2 = 2, and with gravity off it has to last.
        Assert.Equal(2f, body.Velocity.X, 0.01f);
    }

    [Fact]
    public void PushGivenJustBeforeTheBodyIsLetGoStillActs()
    {
        RigidBody body = Body<SphereCollider>(new(0f, 10f, 0f));
        body.UsesGravity = false;
        body.IsKinematic = true;
        body.Mass = 40f;
        Run(0.1f);
        // Compared without tolerance: a kinematic body must not move at all.
        Assert.Equal(10f, body.Transform.Position.Y);
        // The force is given while the body is still kinematic and must be kept until the first
        // step in which it is free. The body is not turned, so local down is also world down.
        body.AddLocalForce(new(0f, -5000f, 0f));
        body.IsKinematic = false;
        Run(0.02f);
        // Force * time / mass = -5000 * 0.02 / 40 = -2.5.
        Assert.Equal(-5000f * 0.02f / 40f, body.Velocity.Y, 0.01f);
    }

    [Fact]
    public void BodyThatWasHeldStartsFromRest()
    {
        RigidBody body = Body<SphereCollider>(new(0f, 10f, 0f));
        Run(1f);
        body.IsKinematic = true;
        Run(0.1f);
        body.IsKinematic = false;
        Run(0.1f);
        // The range fits a fall of 0.1 s. Speed kept from the full second of falling before the
        // hold would be about ten times as large.
        Assert.InRange(body.Velocity.Y, -1.1f, -0.8f);
    }

    /// <summary>
    /// Each row makes a single value NaN. In a shared solver, one NaN can spread through contacts
    /// to every body it touches.
    /// </summary>
    [Theory]
    [InlineData(float.NaN, 0f, 0f)]
    [InlineData(1f, float.NaN, 0f)]
    [InlineData(1f, 0f, float.NaN)]
    public void BodyWithoutSoundValuesStopsNoOthers(float mass, float drag, float friction)
    {
        Ground(onTerrain: false);
        RigidBody odd = Body<BoxCollider>(new(0f, 0.5f, 0f)), above = Body<BoxCollider>(new(0f, 2f, 0f)), beside = Body<BoxCollider>(new(5f, 2f, 0f));
        (odd.Mass, odd.Drag, odd.GetComponent<Collider>()!.Material.Friction) = (mass, drag, friction);
        Run(3f);
        Assert.Equal(0.5f, beside.Transform.Position.Y, 0.05f);
        // Nothing is asked of the odd body itself. The one above only has to fall from 2, while
        // the one beside must land normally.
        Assert.True(above.Transform.Position.Y < 1.9f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SceneryThatComesIntoARestingBodyPushesItOut(bool wasTrigger)
    {
        Ground(onTerrain: false);
        RigidBody body = Body<BoxCollider>(new(0f, 0.6f, 0f));
        BoxCollider wall = new GameObject("wall").AddComponent<BoxCollider>();
        // A trigger stands in the body from the start and only changes its kind later; a solid
        // wall begins far away and jumps in.
        wall.Transform.Position = wasTrigger ? new(0.7f, 0.5f, 0f) : new(50f, 0.5f, 0f);
        wall.IsTrigger = wasTrigger;
        // Long enough for the body to come to rest, so the wall must also move a body that no
        // longer does so by itself. Until then the trigger may not push it.
        Run(6f);
        Assert.Equal(0f, body.Transform.Position.X, 0.01f);
        wall.IsTrigger = false;
        wall.Transform.Position = new(0.7f, 0.5f, 0f);
        Run(2f);
        // The wall's face is at 0.2 and the body's at 0.5, an overlap of 0.3, so the body has to
        // move to about -0.3.
        Assert.True(body.Transform.Position.X < -0.2f, $"{body.Transform.Position}");
    }

    [Fact]
    public void BodyFallsWhenItsFloorGoesAwayAndFollowsCodeThatMovesIt()
    {
        Collider ground = Ground(onTerrain: false);
        RigidBody body = Body<BoxCollider>(new(0f, 0.6f, 0f));
        Run(4f);
        ground.Enabled = false;
        Run(1f);
        Assert.True(body.Transform.Position.Y < -3f);
        body.Transform.Position = new(0f, 100f, 0f);
        // Clears the speed of the one-second fall, which would otherwise carry the body beyond the
        // tolerance of 0.2 within 0.1 s.
        body.Velocity = Vector3.Zero;
        Run(0.1f);
        Assert.Equal(100f, body.Transform.Position.Y, 0.2f);
    }

    [Fact]
    public void ColliderHungUnderABodyLaterBelongsToIt()
    {
        Ground(onTerrain: false);
        RigidBody body = new GameObject("body").AddComponent<RigidBody>();
        body.Transform.Position = new(0f, 3f, 0f);
        BoxCollider box = new GameObject("box").AddComponent<BoxCollider>();
        box.Transform.Position = new(0f, 3f, 0f);
        // Without gravity the body waits at its height, although it has no shape yet, until the
        // box is hung under it.
        body.UsesGravity = false;
        Run(0.1f);
        box.Transform.SetParent(body.Transform);
        body.UsesGravity = true;
        Run(3f);
        Assert.Same(body, box.AttachedBody);
        Assert.Equal(0.5f, body.Transform.Position.Y, 0.03f); // without a shape it would have fallen through
        // Taking the box away must also remove the shape, so the body sinks through the floor it
        // was resting on.
        box.Transform.SetParent(null);
        Run(0.5f);
        Assert.Null(box.AttachedBody);
        Assert.True(body.Transform.Position.Y < 0f);
    }

    [Fact]
    public void JointTiesWhenItsBodyWakes()
    {
        RigidBody anchor = Body<BoxCollider>(new(0f, 5f, 0f)), lamp = Body<BoxCollider>(new(0f, 4f, 0f)), other = Body<BoxCollider>(new(20f, 4f, 0f));
        anchor.IsKinematic = true;
        // An inactive anchor gives the joint nothing to tie to. The lamp has no gravity, so it
        // stays in place meanwhile.
        anchor.GameObject.SetActive(false);
        lamp.UsesGravity = false;
        BodyJoint joint = lamp.GameObject.AddComponent<BodyJoint>();
        joint.ConnectedBody = anchor;
        // In the lamp's space this is the middle of its top, world height 4.5, where the anchor's
        // underside also lies.
        joint.Anchor = new(0f, 0.5f, 0f);
        int errors = Log.ErrorCount;
        Run(0.5f);
        Assert.True(other.Transform.Position.Y < 3.5f, "a joint that waits holds the others up");
        for (int round = 0; round < 2; round++) // it may sleep again in between
        {
            anchor.GameObject.SetActive(true);
            // Gravity returns together with the anchor, so the lamp stays at 4 only if the joint
            // really holds.
            lamp.UsesGravity = true;
            Run(1f);
            Assert.Equal(4f, lamp.Transform.Position.Y, 0.05f);
            // Gravity goes off before the anchor does, so the lamp is still in place for the next
            // round.
            lamp.UsesGravity = false;
            anchor.GameObject.SetActive(false);
            Run(0.1f);
        }
        Assert.Equal(errors, Log.ErrorCount);
    }

    [Fact]
    public void BodiesStackAndKinematicOnesPush()
    {
        Ground(onTerrain: false);
        RigidBody lower = Body<BoxCollider>(new(0f, 0.5f, 0f)), upper = Body<BoxCollider>(new(0f, 1.6f, 0f));
        Run(3f);
        Assert.Equal(1.5f, upper.Transform.Position.Y, 0.05f);
        RigidBody pusher = Body<BoxCollider>(new(-3f, 0.5f, 0f));
        pusher.IsKinematic = true;
        // Code moves the pusher by 0.04 after each frame. A kinematic body has to push others even
        // though it is placed and not driven by forces.
        Run(2f, () => pusher.Transform.Position += new Vector3(0.04f, 0f, 0f));
        Assert.True(lower.Transform.Position.X > 1f, $"was pushed to {lower.Transform.Position}");
    }

    [Fact]
    public void JointedLimbsHangTogetherAndKeepTheirLimits()
    {
        Ground(onTerrain: false);
        List<RigidBody> chain = [];
        for (int i = 0; i < 5; i++)
        {
            // The links hang one unit apart and are one unit long, so the lower end of each meets
            // the upper end of the next, which is where the joint sits.
            RigidBody link = Body<CapsuleCollider>(new(0f, 6f - i, 0f));
            CapsuleCollider capsule = link.GetComponent<CapsuleCollider>()!;
            capsule.Radius = 0.2f;
            capsule.Height = 1f;
            if (i > 0)
            {
                // No ConnectedBody is set, so the parent is what relates a link to the one above.
                // It is assigned before the joint is added.
                link.Transform.SetParent(chain[^1].Transform);
                BodyJoint joint = link.GameObject.AddComponent<BodyJoint>();
                joint.Anchor = new(0f, 0.5f, 0f);
                joint.SwingLimit = 30f;
            }
            chain.Add(link);
        }
        chain[0].IsKinematic = true;
        // Kicks the lowest link sideways so that the chain swings and the joints are strained; the
        // top link is held as the fixed point.
        chain[4].AddImpulse(new(8f, 0f, 0f));
        for (int step = 0; step < 200; step++)
        {
            Run(0.02f);
            for (int i = 1; i < chain.Count; i++)
            {
                Transform upper = chain[i - 1].Transform, lower = chain[i].Transform;
                Vector3 end = upper.TransformPoint(new(0f, -0.5f, 0f)), start = lower.TransformPoint(new(0f, 0.5f, 0f));
                Assert.True(Vector3.Distance(end, start) < 0.03f, $"joint {i} opens by {Vector3.Distance(end, start)}");
                // The limit is 30 degrees; the other 8 allow for the solver giving way under load.
                Assert.True(VectorMath.Angle(upper.Up, lower.Up) < 38f, $"joint {i} bends by {VectorMath.Angle(upper.Up, lower.Up)}");
            }
        }
        int errors = Log.ErrorCount;
        // The other links are nested under the first, so they go with it, joints included, and
        // this must not log an error.
        chain[0].GameObject.DestroyNow();
        Run(0.1f);
        Assert.Equal(errors, Log.ErrorCount);
    }

    /// <summary>
    /// Both kinds have their surface at height 0 and span 100 units around the origin: the terrain
    /// starts at its corner and is shifted by -50, the box is sunk by half its thickness.
    /// </summary>
    private static Collider Ground(bool onTerrain)
    {
        GameObject ground = new("ground");
        if (onTerrain)
        {
            ground.Transform.Position = new(-50f, 0f, -50f);
            TerrainCollider terrain = ground.AddComponent<TerrainCollider>();
            terrain.Heights = new(new float[101 * 101], 101, new(100f, 100f));
            return terrain;
        }
        ground.Transform.Position = new(0f, -0.5f, 0f);
        BoxCollider box = ground.AddComponent<BoxCollider>();
        box.Size = new(100f, 1f, 100f);
        return box;
    }

    private static RigidBody Body<T>(Vector3 position) where T : Collider
    {
        GameObject body = new("body");
        body.Transform.Position = position;
        body.AddComponent<T>();
        return body.AddComponent<RigidBody>();
    }

    private void Run(float seconds, Action? eachStep = null)
    {
        // The margin keeps rounding in the summed time from adding a step. eachStep runs after the
        // frame, so what it changes takes effect in the next one.
        for (float time = 0f; time < seconds - 0.001f; time += Clock.FixedStep)
        {
            _world.RunFrame(Clock.FixedStep);
            eachStep?.Invoke();
        }
    }
}
