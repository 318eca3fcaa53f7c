using System.Numerics;
using Engine.Maths;
using Engine.Rendering.Meshes;

namespace Packer.Models;

/// <summary>What the sea leaves on the beach, larger than it is, so that one sees it. It stands upright on its origin.</summary>
internal static class Finds
{
    private const int Ribs = 8;

    /// <summary>Half of the shell's opening, in radians.</summary>
    private const float Spread = 1.2f;

    public static Mesh Shell()
    {
        ModelBuilder model = new();
        for (int step = 0; step < Ribs * 2; step++)
        {
            foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
            {
                (int left, int right) = side < 0f ? (step, step + 1) : (step + 1, step);
                (Vector3 innerLeft, Vector3 outerLeft) = Rib(left, side);
                (Vector3 innerRight, Vector3 outerRight) = Rib(right, side);
                model.Triangle(default, innerLeft, innerRight, Palette.Rose, Shade(left), Shade(right));
                model.Triangle(innerLeft, outerLeft, outerRight, Shade(left), Shade(left), Shade(right));
                model.Triangle(innerLeft, outerRight, innerRight, Shade(left), Shade(right), Shade(right));
            }
        }
        return model.Box(new(-0.05f, -0.01f, -0.015f), new(0.05f, 0.03f, 0.015f), Palette.Rose).ToMesh();
    }

    public static Mesh Pearl() => new ModelBuilder().Blob(new(0f, 0.1f, 0f), new(0.09f, 0.09f, 0.09f), 0f, seed: 1, Palette.Paper, Palette.Sky).ToMesh();

    /// <summary>The bulge and the edge of a rib, or of the groove beside it.</summary>
    private static (Vector3 Inner, Vector3 Outer) Rib(int step, float side)
    {
        bool isRidge = step % 2 == 1;
        (float sine, float cosine) = MathF.SinCos((step / (float)Ribs - 1f) * Spread);
        Vector3 direction = new(sine, cosine, 0f);
        return (direction * 0.13f + Axis.Forward * (side * (isRidge ? 0.06f : 0.045f)), direction * (isRidge ? 0.21f : 0.195f));
    }

    private static Color Shade(int step) => step % 2 == 1 ? Palette.Paper : Palette.Blossom;
}
