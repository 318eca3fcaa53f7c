using System.Numerics;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Painting;

namespace Packer.Models;

/// <summary>The island's ground. Heights are above the sea, in metres; x runs east, z north.</summary>
internal static class Ground
{
    /// <summary>From the middle to the edge of the mesh.</summary>
    public const int Extent = 64;

    private const float CellSize = 2f;

    /// <summary>The pavilion stands on a levelled hilltop.</summary>
    public static readonly Vector2 Hilltop = new(-15f, 17f);

    /// <summary>The square in the middle of the village.</summary>
    public static readonly Vector2 Square = new(4f, -2f);

    /// <summary>Where the jetty leaves the shore.</summary>
    public static readonly Vector2 Landing = new(9f, -38f);

    private const float HilltopHeight = 6.4f;
    private const float SquareHeight = 1.9f;

    /// <summary>Where people walk, from point to point.</summary>
    public static readonly Vector2[][] Paths =
    [
        [Landing, new(7f, -26f), new(2f, -15f), Square],
        [Square, new(3.6f, 3.6f), new(-4f, 5f), new(-14f, 6f), new(-20f, 11f), Hilltop],
        [Square, new(14f, 3f), new(21f, 11f), new(20f, 20f)],
        [Square, new(-10f, -8f), new(-21f, -9f)],
    ];

    public static float HeightAt(Vector2 position)
    {
        float inland = ShoreRadius(position) - position.Length();
        float height = inland < 0f ? MathF.Max(inland * 0.22f, -4f) : 1.5f * Scalar.SmoothStep(inland / 9f) + 0.5f * Scalar.SmoothStep((inland - 10f) / 12f);
        height += 0.5f * Noise.Layered(position / 9f, layers: 3, seed: 4) * Scalar.SmoothStep((inland - 2f) / 8f);
        height += 6f * MathF.Exp(-Vector2.DistanceSquared(position, Hilltop) / 150f);
        height = Level(height, position, Hilltop, HilltopHeight, radius: 5.5f);
        return Level(height, position, Square, SquareHeight, radius: 7.5f);
    }

    public static Vector3 PointAt(Vector2 position) => new(position.X, HeightAt(position), position.Y);

    /// <summary>From the middle of the nearest path.</summary>
    public static float DistanceToPath(Vector2 position)
    {
        float nearest = MathF.Min(Vector2.Distance(position, Square) - 5f, Vector2.Distance(position, Hilltop) - 3f);
        foreach (Vector2[] path in Paths)
        {
            for (int i = 0; i + 1 < path.Length; i++)
                nearest = MathF.Min(nearest, Shapes.Line(path[i], path[i + 1], 0f)(position));
        }
        return nearest;
    }

    public static Color ColorAt(Vector2 position)
    {
        float height = HeightAt(position), slope = (HeightAt(position + new Vector2(0.6f, 0f)) - height) + (HeightAt(position + new Vector2(0f, 0.6f)) - height);
        float patch = Noise.Layered(position / 7f, 3, seed: 40) + (Noise.At((int)(position.X * 3f), (int)(position.Y * 3f), 41) - 0.5f) * 0.22f;
        Color grass = Color.Lerp(Palette.Jade, Palette.Meadow, Scalar.Clamp01(0.5f + patch * 1.4f));
        grass = Color.Lerp(grass, Palette.Moss, Scalar.Clamp01(MathF.Abs(slope) * 1.6f - 0.25f));
        Color shore = height < 0f ? Color.Lerp(Palette.Sand, Palette.Sea, Scalar.Clamp01(-height / 2.5f)) : Palette.Sand;
        Color color = Color.Lerp(shore, grass, Scalar.Clamp01((height - 0.75f + patch * 0.5f) * 3f));
        float path = Scalar.Clamp01((1.5f - DistanceToPath(position) + patch * 0.7f) * 1.4f);
        return Color.Lerp(color, Color.Lerp(Palette.Sand, Palette.Stone, 0.12f), path * 0.85f);
    }

    public static Mesh Build() => Build(new(-Extent, -Extent), Extent * 2f);

    /// <summary>The same in squares, of which only those in sight need drawing.</summary>
    public static IEnumerable<Mesh> BuildPieces()
    {
        const int Side = 32;
        for (int x = -Extent; x < Extent; x += Side)
        {
            for (int z = -Extent; z < Extent; z += Side)
                yield return Build(new(x, z), Side);
        }
    }

    private static Mesh Build(Vector2 start, float side)
    {
        ModelBuilder model = new();
        for (float x = start.X; x < start.X + side; x += CellSize)
        {
            for (float z = start.Y; z < start.Y + side; z += CellSize)
            {
                Vector2 a = Corner(x, z), b = Corner(x, z + CellSize), c = Corner(x + CellSize, z + CellSize), d = Corner(x + CellSize, z);
                if (MathF.Max(MathF.Max(HeightAt(a), HeightAt(b)), MathF.Max(HeightAt(c), HeightAt(d))) < -3f)
                    continue; // deep below the sea
                if (Noise.At((int)x, (int)z) > 0.5f)
                {
                    Face(a, b, c);
                    Face(a, c, d);
                }
                else
                {
                    Face(a, b, d);
                    Face(b, c, d);
                }
            }
        }
        return model.ToMesh();

        void Face(Vector2 a, Vector2 b, Vector2 c)
            => model.Triangle(PointAt(a), PointAt(b), PointAt(c), ColorAt((a + b + c) / 3f));
    }

    /// <summary>Corners stray from the grid, so that it doesn't show.</summary>
    private static Vector2 Corner(float x, float z)
        => new(x + (Noise.At((int)x, (int)z, 11) - 0.5f) * CellSize * 0.55f, z + (Noise.At((int)x, (int)z, 12) - 0.5f) * CellSize * 0.55f);

    private static float ShoreRadius(Vector2 position)
    {
        float angle = MathF.Atan2(position.Y, position.X);
        return 41f + 3.2f * MathF.Sin(angle * 2f + 0.7f) + 2.1f * MathF.Sin(angle * 3f - 1.1f) + 1.1f * MathF.Sin(angle * 7f);
    }

    private static float Level(float height, Vector2 position, Vector2 center, float level, float radius)
        => float.Lerp(level, height, Scalar.SmoothStep((Vector2.Distance(position, center) - radius) / 5f));
}
