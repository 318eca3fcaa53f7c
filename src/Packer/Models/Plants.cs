using System.Numerics;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Painting;

namespace Packer.Models;

/// <summary>What grows on the island.</summary>
internal static class Plants
{
    /// <summary>A tree in blossom: a bent trunk and loose clouds of flowers.</summary>
    /// <param name="seed">Another number gives another tree.</param>
    /// <param name="rows">How fine its clouds are, see <see cref="ModelBuilder.Blob"/>.</param>
    public static Mesh BlossomTree(int seed, int rows = 3)
    {
        ModelBuilder model = new();
        float lean = Noise.At(seed, 1) - 0.5f, height = 2.3f + Noise.At(seed, 2) * 0.9f;
        Vector3 fork = new(lean * 0.9f, height, 0.25f * (Noise.At(seed, 3) - 0.5f));
        model.Alpha = corner => corner.Y * 0.02f;
        Branch(model, Vector3.Zero, fork, 0.21f, 0.13f);
        int count = 5;
        for (int i = 0; i < count; i++)
        {
            float angle = (i + Noise.At(seed, i, 5) * 0.7f) / count * MathF.Tau;
            Vector3 end = fork + new Vector3(MathF.Cos(angle) * 1.15f, 0.65f + Noise.At(seed, i, 6) * 0.8f, MathF.Sin(angle) * 1.15f);
            Branch(model, fork, end, 0.1f, 0.04f);
            float size = 0.85f + Noise.At(seed, i, 7) * 0.45f;
            model.Alpha = corner => 0.16f + corner.Y * 0.08f;
            model.Blob(end, new(size, size * 0.62f, size), 0.16f, seed * 13 + i,
                Color.Lerp(Palette.Blossom, Palette.Paper, 0.45f), Color.Lerp(Palette.Rose, Palette.Blossom, 0.5f), rows);
        }
        model.Blob(fork + new Vector3(0f, 1.35f, 0f), new(1.05f, 0.7f, 1.05f), 0.16f, seed * 17, Color.Lerp(Palette.Blossom, Palette.Paper, 0.6f), Palette.Blossom, rows);
        return model.ToMesh();
    }

    /// <summary>A pine as they stand by the sea: flat layers of needles.</summary>
    /// <param name="seed">Another number gives another tree.</param>
    /// <param name="rows">How fine its layers are, see <see cref="ModelBuilder.Blob"/>.</param>
    public static Mesh Pine(int seed, int rows = 3)
    {
        ModelBuilder model = new() { Alpha = corner => corner.Y * 0.02f };
        Vector3 foot = Vector3.Zero;
        int layers = 3 + (int)(Noise.At(seed, 1) * 2f);
        for (int i = 0; i < layers; i++)
        {
            Vector3 next = foot + new Vector3((Noise.At(seed, i, 2) - 0.4f) * 0.8f, 1.25f, (Noise.At(seed, i, 3) - 0.5f) * 0.7f);
            Branch(model, foot, next, 0.2f - i * 0.035f, 0.17f - i * 0.035f);
            foot = next;
            if (i == 0)
                continue;
            float size = 1.75f - i * 0.3f;
            Vector3 center = foot + new Vector3((i % 2 == 0 ? 0.35f : -0.35f) * size, 0.05f, 0f);
            model.Alpha = corner => 0.1f + corner.Y * 0.05f;
            model.Blob(center, new(size, size * 0.3f, size * 0.85f), 0.18f, seed * 7 + i, Palette.Jade, Color.Lerp(Palette.Moss, Palette.Night, 0.35f), rows);
        }
        return model.ToMesh();
    }

    public static Mesh Bush(int seed)
    {
        ModelBuilder model = new() { Alpha = corner => corner.Y * 0.25f };
        for (int i = 0; i < 3; i++)
        {
            float size = 0.42f + Noise.At(seed, i) * 0.22f;
            model.Blob(new((i - 1) * 0.42f, size * 0.5f, (Noise.At(seed, i, 2) - 0.5f) * 0.4f), new(size, size * 0.75f, size), 0.16f, seed * 5 + i,
                Palette.Meadow, Palette.Moss, rows: 2);
        }
        return model.ToMesh();
    }

    /// <summary>Blades of grass with a few flowers among them, as wide as a step.</summary>
    public static Mesh Tuft(int seed, Color flower)
    {
        ModelBuilder model = new() { Alpha = corner => corner.Y * 1.6f };
        for (int i = 0; i < 9; i++)
        {
            float angle = Noise.At(seed, i) * MathF.Tau, distance = Noise.At(seed, i, 1) * 0.34f, tall = 0.22f + Noise.At(seed, i, 2) * 0.2f;
            Vector3 foot = new(MathF.Cos(angle) * distance, -0.03f, MathF.Sin(angle) * distance);
            Vector3 side = new Vector3(MathF.Sin(angle * 3f), 0f, MathF.Cos(angle * 3f)) * 0.035f;
            Vector3 tip = foot + new Vector3(MathF.Cos(angle) * 0.09f, tall, MathF.Sin(angle) * 0.09f);
            Color low = Palette.Jade, high = Color.Lerp(Palette.Meadow, Palette.Paper, 0.15f);
            model.Triangle(foot - side, tip, foot + side, low, high, low).Triangle(foot + side, tip, foot - side, low, high, low);
            if (i % 4 != 0)
                continue;
            Vector3 one = tip + new Vector3(0.012f, 0f, 0f), two = tip + new Vector3(-0.006f, 0f, 0.01f), three = two - new Vector3(0f, 0f, 0.02f);
            model.Triangle(foot, one, two, low).Triangle(foot, two, three, low).Triangle(foot, three, one, low); // a stem
            model.Blob(tip, new(0.05f), 0f, i, flower, Color.Lerp(flower, Palette.Gold, 0.5f), rows: 1);
        }
        return model.ToMesh();
    }

    public static Mesh Rock(int seed)
    {
        ModelBuilder model = new();
        model.Blob(new(0f, 0.2f, 0f), new(0.9f, 0.6f, 0.7f), 0.24f, seed, Color.Lerp(Palette.Stone, Palette.Paper, 0.25f), Color.Lerp(Palette.Stone, Palette.Ink, 0.35f));
        model.Blob(new(0.7f, 0.05f, 0.3f), new(0.42f, 0.32f, 0.4f), 0.24f, seed + 1, Palette.Stone, Color.Lerp(Palette.Stone, Palette.Ink, 0.4f));
        return model.ToMesh();
    }

    private static void Branch(ModelBuilder model, Vector3 from, Vector3 to, float fromRadius, float toRadius)
    {
        Matrix4x4 placement = model.Placement;
        model.Placement = Matrix4x4.CreateFromQuaternion(Rotations.FromTo(Axis.Up, to - from)) * Matrix4x4.CreateTranslation(from) * placement;
        model.Lathe([(fromRadius, -0.1f, Palette.DarkWood), (toRadius, Vector3.Distance(from, to), Palette.Wood)], sides: 6);
        model.Placement = placement;
    }
}
