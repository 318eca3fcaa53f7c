using Packer.Walking;

namespace Client.Tests.Worlds.Ground;

public class TriangulationTests
{
    /// <summary>Long borders past many corners once kept the packer busy for ever.</summary>
    [Fact]
    public void TrianglesFillAnOutlineWhateverLiesInItsWay()
    {
        Random random = new(1);
        for (int i = 0; i < 300; i++)
        {
            List<Corner> ring = [new(0, 0), new(60, random.Next(20)), new(random.Next(30, 60), random.Next(30, 60))];
            HashSet<Corner> others = [.. Enumerable.Range(0, 60).Select(_ => new Corner(random.Next(61), random.Next(61)))];
            others.RemoveWhere(corner => Enumerable.Range(0, 3).Any(side => Corner.CrossProduct(ring[side], ring[(side + 1) % 3], corner) == 0));
            AssertFills([ring], others);
        }
    }

    [Fact]
    public void TrianglesFillTheGroundBetweenWalls()
    {
        const int size = 40;
        Random random = new(1);
        for (int i = 0; i < 300; i++)
        {
            bool[,] isWall = new bool[size, size];
            for (int wall = 0; wall < i % 20; wall++)
            {
                int left = random.Next(size / 2) * 2, near = random.Next(size / 2) * 2, length = random.Next(size / 2) * 2; // even: no two touch with a corner alone
                (int right, int far) = random.Next(2) == 0 ? (Math.Min(left + length, size - 2), near) : (left, Math.Min(near + length, size - 2));
                for (int x = left; x <= right; x++)
                {
                    for (int z = near; z <= far; z++)
                        isWall[x, z] = true;
                }
            }
            AssertFills(Outline.Of((x, z) => x is >= 0 and < size && z is >= 0 and < size && !isWall[x, z], size, size), []);
        }
    }

    private static void AssertFills(List<List<Corner>> outline, IEnumerable<Corner> others)
    {
        Corner[][] triangles = [.. Triangulation.Fill(outline, others).Chunk(3)];
        Assert.All(triangles, triangle => Assert.True(AreaOf(triangle) > 0));
        Assert.Equal(outline.Sum(AreaOf), triangles.Sum(AreaOf));
    }

    private static long AreaOf(IReadOnlyList<Corner> ring)
        => Enumerable.Range(0, ring.Count).Sum(i => Corner.CrossProduct(new(0, 0), ring[i], ring[(i + 1) % ring.Count]));
}
