using Client.Worlds.Ground;

namespace Client.Tests.Worlds.Ground;

public sealed class WalkableGroundTests : IClassFixture<WalkableMap>, IDisposable
{
    private readonly World _world = new();

    public WalkableGroundTests(WalkableMap map) => map.Open();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(5f, 5f, true)] // a crate that can be pushed away
    [InlineData(10f, 4f, false)] // the wall, thinner than any cell
    [InlineData(9.75f, 4f, false)] // too close to it
    [InlineData(9.4f, 4f, true)]
    [InlineData(13f, 6f, true)] // the sill
    [InlineData(15f, 6f, true)] // below the beam
    [InlineData(17f, 3f, false)] // the high crate
    [InlineData(18f, 10f, false)] // the pond
    [InlineData(0.2f, 6f, false)] // the edge of the floor
    [InlineData(30f, 6f, false)]
    public void OneStandsWhereThereIsRoom(float x, float z, bool hasRoom) => Assert.Equal(hasRoom, NavNative.IsValidPoint(x, 1f, z));

    [Fact]
    public void WaysLeadRoundWalls()
    {
        Span<Vector3> path = new Vector3[NavNative.LongestPath];
        path = path[..NavNative.FindPath(new(8f, 1f, 2f), new(19f, 1f, 3f), path)];
        float length = 0f;
        for (int i = 1; i < path.Length; i++)
        {
            length += Vector3.Distance(path[i - 1], path[i]);
            NavNative.RayTest(path[i - 1], path[i], out Vector3 reached);
            Assert.Equal(0f, Vector3.Distance(reached, path[i]), 0.1f);
        }
        Assert.InRange(length, 17f, 19f); // by way of (10, 8.4) and past the crate
    }

    [Theory]
    [InlineData(2.5f, 3.5f, 6.5f, 3.5f, true, 6f, 3.5f)]
    [InlineData(2.5f, 3.5f, 3.4f, 3.5f, true, 0f, 0f)] // too short to be tested
    [InlineData(5.2f, 3.5f, 12.2f, 3.5f, false, 9.7f, 3.5f)] // the wall
    [InlineData(5.5f, 10.5f, 12.5f, 10.5f, true, 12f, 10.5f)]
    public void StraightWalksEndBeforeBlockedCells(float x, float z, float toX, float toZ, bool isFree, float lastX, float lastZ)
    {
        Vector3 last = default;
        Assert.Equal(isFree, GroundProbe.CheckLinePointAvailable(ref last, new(x, 5f, z), new(toX, 0f, toZ)));
        Assert.Equal(0f, Vector3.Distance(new(lastX, 0f, lastZ), last), 0.01f);
    }

    [Theory]
    [InlineData(6f, 2f, 6f, 6f, true)] // west of the wall
    [InlineData(8f, 4f, 12f, 4f, false)] // round to the other side of it
    [InlineData(8f, 4f, 8f, 4.5f, true)] // too short to be tested
    public void ArcWalksAreTestedAlongTheArc(float x, float z, float toX, float toZ, bool isFree)
        => Assert.Equal(isFree, GroundProbe.CheckArcPointAvailable(new(x, 0f, z), new(toX, 0f, toZ), new((x + toX) / 2f, 0f, (z + toZ) / 2f + 0.01f)));
}
