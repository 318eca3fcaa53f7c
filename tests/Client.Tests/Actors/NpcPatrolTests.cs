/*
 * Lets a guard patrol a few points on flat ground and checks the order of its ways, that it looks
 * where it goes and that it carries on when its points are replaced by fewer. Both tests set the
 * patrol up while the guard is inactive and activate it afterwards, so that it first runs with its
 * points in place. They then follow its position frame by frame.
 */
using Client.Actors.Behaviours;
using Client.Core;
using Engine.Collisions;

namespace Client.Tests.Actors;

public sealed class NpcPatrolTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The points are the corners of a right triangle. Round closes it from the last point to the
    /// first, hence southwest; ThereAndBack retraces its steps, south and then west.
    /// </summary>
    [Theory]
    [InlineData(PatrolType.Round, "east north southwest east north")]
    [InlineData(PatrolType.ThereAndBack, "east north south west east north")]
    [InlineData(PatrolType.None, "")]
    public void PatrolGoesFromPointToPointAndLooksAhead(PatrolType type, string expected)
    {
        new GameObject("ground") { Layer = GameLayers.Terrain }.AddComponent<BoxCollider>().Size = new(100f, 2f, 100f);
        GameObject guard = new("guard");
        guard.SetActive(false);
        guard.AddComponent<NpcPatrol>().SetPatrolData([Vector3.Zero, new(3f, 0f, 0f), new(3f, 0f, 3f)], type, 0.5f, "@idle", "@walk");
        guard.SetActive(true);
        List<string> ways = [];
        for (int i = 0; i < 200; i++)
        {
            Vector3 before = guard.Transform.Position;
            _world.RunFrame(0.1f);
            Vector3 offset = (guard.Transform.Position - before).Flat();
            // Frames in which the guard waits, or covers just the short rest of a way, give no
            // clear direction and are left out.
            if (offset.Length() < 0.09f)
                continue;
            Assert.Equal(1f, Vector3.Dot(offset.Normalized(), guard.Transform.Forward), 0.001f);
            string name = $"{(offset.Z > 0.01f ? "north" : offset.Z < -0.01f ? "south" : "")}{(offset.X > 0.01f ? "east" : offset.X < -0.01f ? "west" : "")}";
            if (ways.Count == 0 || ways[^1] != name)
                ways.Add(name);
        }
        Assert.StartsWith(expected, string.Join(' ', ways));
        // Each text starts with an empty one, so the check above says nothing for PatrolType.None;
        // this one makes sure that such a guard stays put.
        Assert.Equal(expected.Length == 0, ways.Count == 0);
    }

    [Theory, InlineData(PatrolType.Random), InlineData(PatrolType.ThereAndBack), InlineData(PatrolType.Round)]
    public void PatrolGoesOnWithFewerPoints(PatrolType type)
    {
        new GameObject("ground") { Layer = GameLayers.Terrain }.AddComponent<BoxCollider>().Size = new(100f, 2f, 100f);
        GameObject guard = new("guard");
        guard.SetActive(false);
        NpcPatrol patrol = guard.AddComponent<NpcPatrol>();
        patrol.SetPatrolData([Vector3.Zero, new(1f, 0f, 0f), new(2f, 0f, 0f), new(3f, 0f, 0f)], type, 0f, "@idle", "@walk");
        guard.SetActive(true);
        for (int i = 0; i < 200 && guard.Transform.Position.X < 2.5f; i++)
            _world.RunFrame(0.1f);
        // The guard has gone beyond 2.5, towards the point at index 3. It must get through a frame
        // with no points and then cope with two, for which that index is too high.
        patrol.m_patrolPos = [];
        _world.RunFrame(0.5f);
        patrol.m_patrolPos = [Vector3.Zero, new(-1f, 0f, 0f)];
        int visits = 0;
        for (int i = 0; i < 200; i++)
        {
            float before = guard.Transform.Position.X;
            _world.RunFrame(0.1f);
            // Counts the crossings of -0.5 on the way to -1. More than one means that the guard
            // came back and went again, not that it stopped at its first goal.
            visits += before > -0.5f && guard.Transform.Position.X <= -0.5f ? 1 : 0;
        }
        Assert.True(visits > 1);
    }
}
