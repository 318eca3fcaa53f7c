using System.Numerics;
using Engine.Maths;
using Engine.Rendering.Meshes;

namespace Packer.Models;

/// <summary>The sea round the island: coloured by its depth, with the nearness of the shore in the alpha for the foam.</summary>
internal static class Sea
{
    private const float NearCell = 2f;
    private const float FarEdge = 900f;

    public static Mesh Build()
    {
        List<Vector3> corners = [];
        List<Color32> colors = [];
        List<int> indices = [];
        float[] lines = [-FarEdge, -300f, -130f, .. Enumerable.Range(0, (int)(Ground.Extent * 2f / NearCell) + 1).Select(i => -Ground.Extent + i * NearCell), 130f, 300f, FarEdge];
        foreach (float z in lines)
        {
            foreach (float x in lines)
            {
                float depth = MathF.Max(-Ground.HeightAt(new(x, z)), 0f);
                Color color = Color.Lerp(Palette.Shallows, Palette.Sea, Scalar.Clamp01(depth / 3.2f));
                corners.Add(new(x, 0f, z));
                colors.Add(color.WithAlpha(Scalar.Clamp01(1f - depth / 1.3f)));
            }
        }
        for (int row = 0; row + 1 < lines.Length; row++)
        {
            for (int column = 0; column + 1 < lines.Length; column++)
            {
                int a = row * lines.Length + column, b = a + lines.Length;
                if (IsInland(corners[a]) && IsInland(corners[b + 1]) && IsInland(corners[a + 1]) && IsInland(corners[b]))
                    continue;
                indices.AddRange([a, b, b + 1, a, b + 1, a + 1]);
            }
        }
        Mesh mesh = new() { Vertices = [.. corners], Colors = [.. colors], Normals = [.. corners.Select(_ => Axis.Up)] };
        mesh.Triangles = [.. indices];
        return mesh;
    }

    private static bool IsInland(Vector3 corner) => Ground.HeightAt(new(corner.X, corner.Z)) > 0.8f;
}
