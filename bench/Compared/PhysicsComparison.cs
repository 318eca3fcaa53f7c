using Engine;
using Engine.Collisions;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using RigidBody = Engine.Collisions.RigidBody;

namespace Bench.Compared;

/// <summary>What colliders of scene objects cost beyond the physics package.</summary>
public sealed class PhysicsComparison : Measurement
{
    private const int Crates = 100, Things = 2000, Rays = 5000;
    private const float Size = 512f; // of the ground that the rays go over
    private const float StepTime = 0.02f;

    private static readonly Vector3 ThingSize = new(3f, 6f, 3f);

    public override void Run(Report report)
    {
        PushCrates(report, "lying", new(0.01f, 0.1f, 0f));
        PushCrates(report, "flying", new(0.1f, 0.25f, 0f)); // more than gravity takes: the solver has nothing to do
        CastRays(report);
    }

    /// <summary>Crates over flat ground that get no rest.</summary>
    /// <param name="report">Prints the result.</param>
    /// <param name="state">What the crates do after a while.</param>
    /// <param name="push">The impulse that each gets in every step.</param>
    private static void PushCrates(Report report, string state, Vector3 push)
    {
        using World world = new();
        new GameObject("ground").AddComponent<BoxCollider>().Size = new(200f, 1f, 200f);
        using Jitter2.World plain = new() { SubstepCount = 4 }; // as the engine divides such a step
        Jitter2.Dynamics.RigidBody ground = plain.CreateRigidBody();
        ground.AddShape(new BoxShape(200f, 1f, 200f));
        ground.MotionType = MotionType.Static;
        List<RigidBody> crates = [];
        List<Jitter2.Dynamics.RigidBody> plainCrates = [];
        for (int i = 0; i < Crates; i++)
        {
            Vector3 position = new(i % 10 * 3f, 2f + i, i / 10 * 3f);
            GameObject crate = new("crate");
            crate.Transform.Position = position;
            crate.AddComponent<BoxCollider>();
            crates.Add(crate.AddComponent<RigidBody>());
            Jitter2.Dynamics.RigidBody plainCrate = plain.CreateRigidBody();
            plainCrate.AddShape(new BoxShape(1f));
            plainCrate.Position = new(position.X, position.Y, position.Z);
            plainCrates.Add(plainCrate);
        }
        report.Compare(
            $"{Crates} {state} crates, against the physics package", 50,
            () =>
            {
                foreach (RigidBody crate in crates)
                    crate.AddImpulse(push);
                world.RunFrame(StepTime);
            },
            () =>
            {
                foreach (Jitter2.Dynamics.RigidBody crate in plainCrates)
                {
                    crate.SetActivationState(true);
                    crate.Velocity += new JVector(push.X, push.Y, push.Z);
                }
                plain.Step(StepTime, multiThread: false);
            });
    }

    private static void CastRays(Report report)
    {
        using World world = new();
        using Jitter2.World plain = new();
        Random random = new(5);
        for (int i = 0; i < Things; i++)
        {
            Vector3 position = new(random.NextSingle() * Size, random.NextSingle() * 10f, random.NextSingle() * Size);
            GameObject thing = new("thing");
            thing.Transform.Position = position;
            thing.AddComponent<BoxCollider>().Size = ThingSize;
            Jitter2.Dynamics.RigidBody body = plain.CreateRigidBody();
            body.AddShape(new BoxShape(ThingSize.X, ThingSize.Y, ThingSize.Z));
            body.Position = new(position.X, position.Y, position.Z);
            body.MotionType = MotionType.Static;
        }
        plain.Step(StepTime, multiThread: false); // sorts them in
        Vector3[] starts = [.. Enumerable.Range(0, Rays).Select(_ => new Vector3(random.NextSingle() * Size, 8f, random.NextSingle() * Size))];
        Vector3 direction = Vector3.Normalize(new(0.7f, -0.05f, 0.7f));
        JVector plainDirection = new(direction.X, direction.Y, direction.Z);
        int hits = 0, plainHits = 0;
        report.Compare(
            $"rays among {Things:N0} boxes, against the physics package", 1,
            () =>
            {
                hits = 0;
                foreach (Vector3 start in starts)
                    hits += Physics.RayCast(start, direction, out _, 200f) ? 1 : 0;
            },
            () =>
            {
                plainHits = 0;
                foreach (Vector3 start in starts)
                    plainHits += plain.DynamicTree.RayCast(new(start.X, start.Y, start.Z), plainDirection, 200f, null, null, out _, out _, out _) ? 1 : 0;
            });
        if (Math.Abs(hits - plainHits) > Rays / 50) // those that begin inside of a box count differently
            throw new InvalidOperationException($"{hits} rays meet something, and {plainHits} of the package");
    }
}
