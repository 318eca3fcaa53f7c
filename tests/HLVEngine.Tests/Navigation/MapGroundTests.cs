using System.Numerics;
using HLVEngine.Navigation;

namespace HLVEngine.Tests.Navigation;

public sealed class MapGroundTests
{
    private static readonly GroundMap Maze = TestGround.Draw(
        "......",
        ".####.",
        "......");

    [Theory]
    [InlineData(1f, 1f, 11f, 1f, 11f, 0f, 0f)] // free all the way
    [InlineData(1f, 1f, 20f, 1f, 12f, -1f, 0f)] // the edge of the map
    [InlineData(4f, 1f, 4f, 5f, 2f, 0f, -1f)] // the wall
    [InlineData(4f, 5f, 4f, 1f, 4f, 0f, 1f)] // the same from the other side
    [InlineData(3f, 2f, 9f, 2f, 9f, 0f, 0f)] // along the wall
    [InlineData(2.001f, 2.001f, 6f, 3f, 2f, 0f, -1f)] // into the wall, from a hair within it
    [InlineData(3f, 1.001f, 6f, 4.001f, 4f, 0f, -1f)] // along the border of two triangles, into the wall
    public void StraightWaysEndAtBorders(float x, float z, float toX, float toZ, float reached, float normalX, float normalZ)
    {
        MapGround ground = new(Maze);
        (Vector3 end, Vector3 normal) = ground.Follow(new(x, 0f, z), new(toX, 0f, toZ));
        Assert.Equal(reached, x == toX ? end.Z : end.X, 0.02f);
        Assert.Equal(new(normalX, 0f, normalZ), normal);
        Assert.True(ground.IsValid(new(end.X, end.Z)));
    }

    [Fact]
    public void WhoeverStaysStandsOnHisOwnGround()
    {
        Vector3[] points = [new(0f, 0f, 0f), new(3f, 0f, 0f), new(3f, 0f, 3f), new(0f, 6f, 3f), new(3f, 6f, 6f)];
        MapGround ground = new(new(points, [0, 1, 2, 0, 2, 3, 3, 2, 4], BodyRadius: 0.25f, BodyHeight: 2f, Maze.Cells));
        Vector3 middle = new(2f, 0f, 1f); // of a flat triangle below a steep one
        Assert.Equal((middle, default), ground.Follow(middle, middle));
    }

    [Fact]
    public void WaysBendAtCorners()
    {
        Vector3[] path = Path(new(Maze), new(6f, 0f, 1f), new(7f, 0f, 5f));
        Assert.Equal([new(6f, 0f, 1f), new(10f, 0f, 2f), new(10f, 0f, 4f), new(7f, 0f, 5f)], path.Select(corner => Vector3.Round(corner)));
        Assert.Equal([new(1f, 0f, 1f), new(8f, 0f, 1.5f)], Path(new(Maze), new(1f, 0f, 1f), new(8f, 0f, 1.5f)));
        Assert.Empty(Path(new(TestGround.Draw("..#..")), new(1f, 0f, 1f), new(9f, 0f, 1f)));
    }

    [Fact]
    public void BoxesStandInTheWayBetweenUpdates()
    {
        MapGround ground = new(Maze);
        Vector3 from = new(6f, 0f, 1f), to = new(7f, 0f, 5f), low = new(10.2f, -1f, 2.5f), high = new(11.8f, 1f, 3f);
        ground.Add(new(new(float.NaN), high)); // scripts divide by zero
        ground.Add(new(low, high));
        Assert.True(ground.IsValid(new(11f, 2.75f)));
        ground.Update();
        Assert.False(ground.IsValid(new(11f, 2.75f)));
        Assert.True(ground.IsBlocked(new(11f, 0f, 1f), new(11f, 0f, 5f)));
        Assert.Equal(2.25f, ground.Follow(new(11f, 0f, 1f), new(11f, 0f, 5f)).End.Z, 0.02f);
        Assert.Equal(2f, Path(ground, from, to)[1].X, 0.1f); // round the other end
        ground.Remove(low, (low + high) / 2f);
        ground.Update();
        Assert.Equal(10f, Path(ground, from, to)[1].X, 0.1f);
        ground.Add(new(low with { Y = 4f }, high with { Y = 6f })); // one walks below it
        ground.Update();
        Assert.True(ground.IsValid(new(11f, 2.75f)));
    }

    [Fact]
    public void GroundStaysWholeAroundAnyBoxes()
    {
        GroundMap map = TestGround.Draw("........", "..#..#..", "....#...", ".#......", "...##...", "........");
        Random random = new(3);
        for (int round = 0; round < 20; round++)
        {
            MapGround ground = new(map);
            List<BoxObstacle> boxes = [];
            for (int i = 0; i < 12; i++)
            {
                // Half of them end on whole metres, where the corners of the ground and of other boxes are; no gap is too narrow to count.
                Vector3 corner = Vector3.Round(new(random.NextSingle() * 15f, -1f, random.NextSingle() * 11f)) + new Vector3(i % 2 == 0 ? 0.25f : 0.65f);
                Vector3 size = Vector3.Round(new(random.NextSingle() * 3f, 2f, random.NextSingle() * 3f)) + new Vector3(0.5f);
                ground.Add(new(corner, corner + size));
                boxes.Add(new BoxObstacle(corner, corner + size).GrownBy(map.BodyRadius, map.BodyHeight));
            }
            ground.Update();
            MapGround whole = new(map);
            List<Vector3> free = [];
            for (int i = 0; i < 300; i++)
            {
                Vector3 position = new(random.NextSingle() * 16f, 0f, random.NextSingle() * 12f);
                Vector2 flat = new(position.X, position.Z);
                if (boxes.Exists(box => box.GrownBy(0.01f, 0f).Holds(position) != box.GrownBy(-0.01f, 0f).Holds(position)))
                    continue; // too close to a border to tell
                bool isFree = whole.IsValid(flat) && !boxes.Exists(box => box.Holds(position));
                Assert.Equal(isFree, ground.IsValid(flat));
                if (isFree)
                    free.Add(position);
            }
            foreach ((Vector3 from, Vector3 to) in free.Zip(free.Skip(1)))
            {
                Vector3[] path = Path(ground, from, to);
                Assert.Equal(path.Length == 0, Path(ground, to, from).Length == 0);
                for (int i = 1; i < path.Length; i++)
                    Assert.Equal(0f, Vector3.Distance(path[i], ground.Follow(path[i - 1], path[i]).End), 0.05f);
                if (Vector3.Distance(ground.Follow(from, to).End, to) < 0.001f)
                    Assert.Equal([from, to], path);
            }
        }
    }

    private static Vector3[] Path(MapGround ground, Vector3 from, Vector3 to)
    {
        Vector3[] corners = new Vector3[64];
        return [.. corners[..ground.FindPath(from, to, corners)].Select(corner => corner with { Y = 0f })];
    }
}
