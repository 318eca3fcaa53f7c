using Engine.Collisions;

namespace Bench;

public sealed class PhysicsMeasurement : Measurement
{
    private const int Rays = 10_000;

    private static readonly Vector3 Down = new(0f, -1f, 0f);

    public override void Run(Report report)
    {
        CastOnTheIsland(report);
        using World world = new();
        Random random = new(5);
        float[] heights = [.. Enumerable.Range(0, 257 * 257).Select(i => MathF.Sin(i % 257 * 0.1f) * 4f + MathF.Cos(i / 257 * 0.07f) * 6f)];
        TerrainCollider ground = new GameObject("ground").AddComponent<TerrainCollider>();
        ground.Heights = new(heights, 257, new(512f, 512f));
        for (int i = 0; i < 2000; i++)
        {
            GameObject thing = new("thing");
            thing.Transform.Position = new(random.NextSingle() * 512f, random.NextSingle() * 10f, random.NextSingle() * 512f);
            if (i % 3 == 0)
                thing.AddComponent<CapsuleCollider>();
            else
                thing.AddComponent<BoxCollider>().Size = new(3f, 6f, 3f);
        }
        var positions = new Vector2[Rays];
        for (int i = 0; i < Rays; i++)
            positions[i] = new(random.NextSingle() * 512f, random.NextSingle() * 512f);

        report.Time("10,000 ray casts straight down, 2,000 colliders: each", "1 us", Rays, () =>
        {
            foreach (Vector2 position in positions)
                Physics.RayCast(new(position.X, 300f, position.Y), Down, out _, 1000f);
        });
        report.Time("10,000 slanted ray casts over 200 units: each", "5 us", Rays, () =>
        {
            foreach (Vector2 position in positions)
                Physics.RayCast(new(position.X, 20f, position.Y), new(0.7f, -0.1f, 0.7f), out _, 200f);
        });
        report.Time("1,000 ball casts straight down: each", "20 us", 1000, () =>
        {
            for (int i = 0; i < 1000; i++)
                Physics.SphereCast(new Ray(new(positions[i].X, 300f, positions[i].Y), Down), 0.5f, out _, 1000f);
        });
        List<RigidBody> crates = [];
        for (int i = 0; i < 100; i++)
        {
            GameObject crate = new("crate");
            crate.Transform.Position = new(20f + i % 10 * 3f, 20f + i, 20f + i / 10 * 3f);
            crate.AddComponent<BoxCollider>();
            crates.Add(crate.AddComponent<RigidBody>());
        }
        report.Time("fixed step with 100 tumbling crates", "2 ms", 1, () =>
        {
            foreach (RigidBody crate in crates)
                crate.AddImpulse(new(0.1f, 0.25f, 0f));
            world.RunFrame(0.02f);
        });
    }

    /// <summary>The same on the sample game's island, whose ground is a mesh.</summary>
    private static void CastOnTheIsland(Report report)
    {
        using SampleArt art = new();
        using World world = new();
        SampleArt.AddIsle();
        Random random = new(5);
        Vector3[] positions = [.. Enumerable.Range(0, Rays).Select(_ => new Vector3(random.NextSingle() * 60f - 30f, 300f, random.NextSingle() * 60f - 30f))];
        int hits = 0;
        report.Time("10,000 ray casts straight down on the sample's island: each", "1 us", Rays, () =>
        {
            hits = 0;
            foreach (Vector3 position in positions)
                hits += Physics.RayCast(position, Down, out _, 1000f) ? 1 : 0;
        });
        if (hits == 0)
            throw new InvalidOperationException("no ray met the island");
    }
}
