using System.Numerics;
using Engine.Maths;
using Engine.Rendering.Meshes;

namespace Packer.Models;

/// <summary>What stands in the bed on the village square. Each has its origin in the middle of its ground.</summary>
internal static class GardenThings
{
    private static readonly Color Soil = Color.Lerp(Palette.DarkWood, Palette.Sand, 0.25f);

    /// <summary>Raked earth within a low fence.</summary>
    public static Mesh Bed(float half)
    {
        ModelBuilder model = new();
        float inner = half - 0.2f;
        for (int row = 0; row < 16; row++)
        {
            float near = -inner + row * inner / 8f, far = near + inner / 8f;
            model.Quad(new(-inner, 0f, near), new(-inner, 0f, far), new(inner, 0f, far), new(inner, 0f, near), Color.Lerp(Soil, Palette.Sand, row % 2 * 0.12f));
        }
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            float rail = side * (inner + 0.06f);
            model.Box(new(rail - 0.04f, 0.2f, -inner), new(rail + 0.04f, 0.27f, inner), Palette.Wood);
            model.Box(new(-inner, 0.2f, rail - 0.04f), new(inner, 0.27f, rail + 0.04f), Palette.Wood);
            for (int post = 0; post <= 8; post++)
            {
                float along = -inner + post * inner / 4f;
                model.Box(new(rail - 0.05f, -0.3f, along - 0.05f), new(rail + 0.05f, 0.36f, along + 0.05f), Palette.DarkWood);
                model.Box(new(along - 0.05f, -0.3f, rail - 0.05f), new(along + 0.05f, 0.36f, rail + 0.05f), Palette.DarkWood);
            }
            foreach (float other in (ReadOnlySpan<float>)[-1f, 1f])
                model.Blob(new(side * (inner - 0.2f), 0.06f, other * (inner - 0.2f)), new(0.19f, 0.16f, 0.17f), 0.2f, seed: (int)(side * 2f + other) + 5, Palette.Stone, Palette.Night, rows: 2);
        }
        return model.ToMesh();
    }

    /// <summary>Thin lines between cells around the origin.</summary>
    public static Mesh Grid(int cells, float size)
    {
        ModelBuilder model = new() { Alpha = _ => 1f }; // its shader reads the alpha as such
        float half = cells * size / 2f;
        for (int i = 0; i <= cells; i++)
        {
            float at = i * size - half;
            model.Quad(new(at - 0.01f, 0f, -half), new(at - 0.01f, 0f, half), new(at + 0.01f, 0f, half), new(at + 0.01f, 0f, -half), Palette.Paper);
            model.Quad(new(-half, 0f, at - 0.01f), new(-half, 0f, at + 0.01f), new(half, 0f, at + 0.01f), new(half, 0f, at - 0.01f), Palette.Paper);
        }
        return model.ToMesh();
    }

    public static Mesh StoneLantern() => new ModelBuilder().Lathe(
        [
            (0.2f, 0f, Palette.Stone), (0.17f, 0.08f, Palette.Stone), (0.07f, 0.12f, Palette.Stone), (0.07f, 0.42f, Palette.Stone), (0.17f, 0.47f, Palette.Stone),
            (0.12f, 0.48f, Palette.Gold), (0.12f, 0.64f, Palette.Gold), (0.25f, 0.65f, Palette.Night), (0.08f, 0.78f, Palette.Stone), (0f, 0.86f, Palette.Stone),
        ],
        sides: 6).ToMesh();

    public static Mesh PlumPot() => new ModelBuilder()
        .Lathe([(0.12f, 0f, Palette.Sea), (0.2f, 0.2f, Palette.Sea), (0.17f, 0.21f, Soil), (0f, 0.21f, Soil)], sides: 8)
        .Lathe([(0.035f, 0.2f, Palette.DarkWood), (0.02f, 0.6f, Palette.Wood)], sides: 5)
        .Blob(new(0.03f, 0.68f, 0f), new(0.21f, 0.16f, 0.2f), 0.25f, seed: 3, Palette.Blossom, Palette.Rose)
        .Blob(new(-0.1f, 0.52f, 0.05f), new(0.12f, 0.09f, 0.12f), 0.25f, seed: 4, Palette.Blossom, Palette.Rose, rows: 2)
        .ToMesh();

    public static Mesh Bench() => new ModelBuilder()
        .Box(new(-0.46f, 0.26f, -0.17f), new(0.46f, 0.32f, 0.17f), Palette.Wood)
        .Box(new(-0.38f, 0f, -0.14f), new(-0.3f, 0.26f, 0.14f), Palette.DarkWood)
        .Box(new(0.3f, 0f, -0.14f), new(0.38f, 0.26f, 0.14f), Palette.DarkWood)
        .ToMesh();

    /// <summary>With two lotus leaves and a flower.</summary>
    public static Mesh Pond()
    {
        ModelBuilder model = new();
        model.Lathe([(0.48f, 0f, Palette.Stone), (0.46f, 0.14f, Palette.Stone), (0.38f, 0.13f, Palette.Stone), (0.37f, 0.08f, Palette.Shallows), (0f, 0.08f, Palette.Sea)], sides: 9);
        model.Placement = Matrix4x4.CreateTranslation(0.12f, 0.095f, 0.1f);
        model.Lathe([(0.13f, 0f, Palette.Moss), (0f, 0.01f, Palette.Jade)], sides: 7);
        model.Placement = Matrix4x4.CreateTranslation(-0.15f, 0.095f, -0.06f);
        model.Lathe([(0.1f, 0f, Palette.Moss), (0f, 0.01f, Palette.Jade)], sides: 7);
        model.Lathe([(0.02f, 0.01f, Palette.Rose), (0.07f, 0.07f, Palette.Blossom), (0f, 0.05f, Palette.Gold)], sides: 6);
        return model.ToMesh();
    }
}
