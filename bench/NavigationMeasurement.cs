using HLVEngine.Navigation;

namespace Bench;

public sealed class NavigationMeasurement : Measurement
{
    private const int Size = 76; // squares of two metres, of which one in seven is a rock
    private const int Villagers = 100;

    public override void Run(Report report)
    {
        Random random = new(8);
        Vector3[] points = [.. Enumerable.Range(0, (Size + 1) * (Size + 1)).Select(i => new Vector3(i % (Size + 1) * 2f, random.NextSingle(), i / (Size + 1) * 2f))];
        List<int> triangles = [];
        for (int corner = 0; corner < Size * (Size + 1); corner++)
        {
            if (corner % (Size + 1) < Size && (random.Next(7) > 0 || corner == 0 || corner == points.Length - Size - 3))
                triangles.AddRange([corner, corner + 1, corner + Size + 2, corner, corner + Size + 2, corner + Size + 1]);
        }
        byte[] cells = new byte[4 * Size * Size / 8];
        random.NextBytes(cells);
        string file = Path.GetTempFileName();
        File.WriteAllBytes(file, GroundFile.Write(new(points, [.. triangles], 0.3f, 1.8f, new(0, 0, 2 * Size, cells))));
        NavigationModule ground = new();
        ground.mapload_bin(file);
        File.Delete(file);

        Vector3 start = new(1f, 0f, 1f), end = new(2f * Size - 1f, 0f, 2f * Size - 1f);
        Vector3[] path = new Vector3[768];
        if (ground.findPath(start, end, path) == 0)
            throw new InvalidOperationException("no way leads across the ground");
        report.Time($"way across {triangles.Count / 3:N0} triangles", "1 ms", 1, () => ground.findPath(start, end, path));

        Vector3[] positions = [.. Enumerable.Range(0, Villagers).Select(_ => new Vector3(random.NextSingle(), 0f, random.NextSingle()) * (2f * Size))];
        report.Time($"{Villagers} villagers find their ways at once", "16 ms", 1, () =>
        {
            for (int i = 0; i < Villagers; i++)
                ground.findPath(positions[i], positions[(i + 1) % Villagers], path);
        });
        report.Time("straight ways of up to 20 m: each", "5 us", Villagers, () =>
        {
            foreach (Vector3 position in positions)
                ground.raytest(position, position + new Vector3(16f, 0f, 12f), out _);
        });
        int count = 0;
        report.Time("walk tests on the ground: each", "50 ns", Villagers, () =>
        {
            foreach (Vector3 position in positions)
                count += ground.is_valid_point(position.X, 0f, position.Z) ? 1 : 0;
        });
        report.Time("walk tests on the cells: each", "50 ns", Villagers, () =>
        {
            foreach (Vector3 position in positions)
                count += ground.exp_GetPixel(position.X, position.Z) ? 1 : 0;
        });
        report.Time("a box put up or taken away", "1 ms", 2, () =>
        {
            ground.addboxobstacle(new(50f, -1f, 50f), new(53f, 1f, 51f));
            ground.updateobstacle();
            ground.clearAllTempObstacles();
            ground.updateobstacle();
        });
        foreach (Vector3 side in new Vector3[] { new(0f, 0f, 4f), new(4f, 0f, 0f) })
        {
            Vector3 corner = end - new Vector3(4f, 1f, 4f);
            ground.addboxobstacle(corner, corner + side + new Vector3(1f, 2f, 1f));
        }
        ground.updateobstacle();
        if (ground.findPath(start, end, path) != 0)
            throw new InvalidOperationException("a way leads into the closed corner");
        report.Time("no way into a closed corner", "50 us", 1, () => ground.findPath(start, end, path));
    }
}
