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

    /// <summary>Where lanterns stand by the ways.</summary>
    public static readonly Vector2[] LanternPosts =
    [
        new(7.2f, -35f), new(8.8f, -24f), new(0.2f, -16f), new(-2.2f, 2.4f), new(10.4f, -3f), new(-12.6f, 3.8f), new(-19.2f, 14.2f),
        new(18.2f, 10.8f), new(-12f, -6.4f), new(3.2f, 5.2f),
    ];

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
        float patch = PatchAt(position) + (Noise.At((int)(position.X * 3f), (int)(position.Y * 3f), 41) - 0.5f) * 0.22f;
        Color grass = Color.Lerp(Palette.Jade, Palette.Meadow, Scalar.Clamp01(0.5f + patch * 1.4f));
        grass = Color.Lerp(grass, Palette.Moss, Scalar.Clamp01(MathF.Abs(slope) * 1.6f - 0.25f));
        Color trodden = Color.Lerp(Color.Lerp(Palette.Sand, Palette.Stone, 0.12f), grass, 0.12f);
        Color sand = Color.Lerp(Palette.Sand, height < 0f ? Palette.Sea : trodden, Scalar.Clamp01(height < 0f ? -height / 2.5f : height * 2f - 1f));
        return Color.Lerp(grass, sand, Scalar.Clamp01(0.5f + SandAt(position) * 2f));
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
                if (IsCutFromAToC(a, b, c, d, Noise.At((int)x, (int)z) > 0.5f))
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
        {
            Vector2 center = (a + b + c) / 3f;
            float light = LanternLightAt(center);
            model.Alpha = _ => light;
            model.Triangle(PointAt(a), PointAt(b), PointAt(c), ColorAt(center));
        }
    }

    /// <summary>Corners stray from the grid, so that it doesn't show. Those near the border of the sand lie on it.</summary>
    private static Vector2 Corner(float x, float z)
    {
        const float Reach = CellSize * 0.45f; // no corner leaves its own square
        Vector2 center = new(x, z);
        Vector2 corner = center + new Vector2(Noise.At((int)x, (int)z, 11) - 0.5f, Noise.At((int)x, (int)z, 12) - 0.5f) * CellSize * 0.55f;
        Vector2 slope = new(
            SandAt(corner + new Vector2(0.1f, 0f)) - SandAt(corner - new Vector2(0.1f, 0f)),
            SandAt(corner + new Vector2(0f, 0.1f)) - SandAt(corner - new Vector2(0f, 0.1f)));
        slope /= 0.2f;
        Vector2 border = corner - slope * (SandAt(corner) / MathF.Max(slope.LengthSquared(), 0.1f)), stray = Vector2.Abs(border - center);
        return MathF.Max(stray.X, stray.Y) < Reach ? border : corner;
    }

    /// <summary>Which way a square is cut into two faces: along the border of the sand, elsewhere as wished, and never outside of it.</summary>
    private static bool IsCutFromAToC(Vector2 a, Vector2 b, Vector2 c, Vector2 d, bool wish)
    {
        bool isBorderAC = IsBorder(a) && IsBorder(c), isBorderBD = IsBorder(b) && IsBorder(d);
        bool fromAToC = isBorderAC == isBorderBD ? wish : isBorderAC;
        return fromAToC ? Separates(a, c, b, d) : !Separates(b, d, a, c);

        static bool IsBorder(Vector2 corner) => MathF.Abs(SandAt(corner)) < 0.1f;

        static bool Separates(Vector2 from, Vector2 to, Vector2 one, Vector2 other)
            => Vector2.Cross(to - from, one - from) * Vector2.Cross(to - from, other - from) < 0f;
    }

    /// <summary>How many metres a place lies within the sand of beach and paths; negative on the grass.</summary>
    private static float SandAt(Vector2 position)
    {
        const float BeachSlope = 0.25f, Widening = 3f; // where a path comes to the beach
        float patch = PatchAt(position);
        float path = 1.15f - DistanceToPath(position) + patch * 0.7f, beach = (0.9f - HeightAt(position) - patch * 0.5f) / BeachSlope;
        float meeting = Scalar.Clamp01(1f - MathF.Abs(path - beach) / Widening);
        return MathF.Max(path, beach) + meeting * meeting * Widening / 4f;
    }

    /// <summary>How much of their light the lanterns by the ways and in the pavilion give to the ground, from 0 to 1.</summary>
    private static float LanternLightAt(Vector2 position)
    {
        const float Height = 2.8f; // above the ground
        float light = 0f;
        foreach (Vector2 lantern in LanternPosts.Append(Hilltop))
            light += MathF.Pow(1f + Vector2.DistanceSquared(lantern, position) / (Height * Height), -1.5f);
        return MathF.Min(light, 1f);
    }

    /// <summary>Lighter and darker patches of the meadow, from -1 to 1.</summary>
    private static float PatchAt(Vector2 position) => Noise.Layered(position / 7f, 3, seed: 40);

    private static float ShoreRadius(Vector2 position)
    {
        float angle = MathF.Atan2(position.Y, position.X);
        return 41f + 3.2f * MathF.Sin(angle * 2f + 0.7f) + 2.1f * MathF.Sin(angle * 3f - 1.1f) + 1.1f * MathF.Sin(angle * 7f);
    }

    private static float Level(float height, Vector2 position, Vector2 center, float level, float radius)
        => float.Lerp(level, height, Scalar.SmoothStep((Vector2.Distance(position, center) - radius) / 5f));
}
