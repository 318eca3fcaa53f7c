using System.Numerics;
using HLVEngine.Navigation;

namespace HLVEngine.Tests.Navigation;

/// <summary>Ground drawn as text: a character is a square of two metres, and # is a wall. The first line lies at z = 0.</summary>
internal static class TestGround
{
    public const float Square = 2f;

    public static GroundMap Draw(params string[] rows)
    {
        int width = rows[0].Length + 1;
        Vector3[] points = [.. Enumerable.Range(0, width * (rows.Length + 1)).Select(i => new Vector3(i % width, 0f, i / width) * Square)];
        List<int> triangles = [];
        for (int z = 0; z < rows.Length; z++)
        {
            for (int x = 0; x < rows[z].Length; x++)
            {
                int corner = z * width + x;
                if (rows[z][x] != '#')
                    triangles.AddRange([corner, corner + 1, corner + width + 1, corner, corner + width + 1, corner + width]);
            }
        }
        return new(points, [.. triangles], BodyRadius: 0.25f, BodyHeight: 2f, new(0, 0, 3, [0b_101_011]));
    }
}
