namespace Engine.Rendering.Meshes;

/// <summary>The built-in meshes, made at first use and shared by all worlds: nobody changes them.</summary>
public static class PrimitiveMeshes
{
    private const int Sides = 24; // of what is round

    private static readonly Mesh?[] Made = new Mesh?[Enum.GetValues<PrimitiveKind>().Length];

    public static Mesh Get(PrimitiveKind kind)
    {
        ref Mesh? mesh = ref Made[(int)kind];
        if (!mesh.Exists())
        {
            mesh = Make(kind switch
            {
                PrimitiveKind.Sphere => [Round([.. Arc(0f, 180f, 0f, 16)])],
                PrimitiveKind.Capsule => [Round([.. Arc(-0.5f, 180f, 90f, 8), .. Arc(0.5f, 90f, 0f, 8)])],
                PrimitiveKind.Cylinder => [Disc(-1f), Round([(-1f, 0.5f, 90f), (1f, 0.5f, 90f)]), Disc(1f)],
                PrimitiveKind.Cube => [Side(Axis.Forward), Side(-Axis.Forward), Side(Axis.Right), Side(-Axis.Right), Side(Axis.Up), Side(-Axis.Up)],
                PrimitiveKind.Plane => [Square(Vector3.Zero, Axis.Right * 10f, Axis.Forward * 10f, cells: 10)],
                _ => [Square(Vector3.Zero, Axis.Right, Axis.Up)],
            });
            mesh.Name = kind.ToString();
        }
        return mesh;
    }

    /// <summary>Height, radius and the normal's angle from straight up, along a quarter or half circle.</summary>
    private static IEnumerable<(float Height, float Radius, float Angle)> Arc(float center, float from, float to, int steps)
    {
        for (int i = 0; i <= steps; i++)
        {
            float angle = float.Lerp(from, to, (float)i / steps);
            (float sin, float cos) = MathF.SinCos(angle * Scalar.DegreesToRadians);
            yield return (center + cos * 0.5f, sin * 0.5f, angle);
        }
    }

    /// <summary>Turns an outline, from bottom to top, about the vertical axis.</summary>
    private static Grid Round((float Height, float Radius, float Angle)[] outline) => new(Sides, outline.Length - 1, uv =>
    {
        (float height, float radius, float angle) = outline[(int)MathF.Round(uv.Y * (outline.Length - 1))];
        (float sin, float cos) = MathF.SinCos(MathF.Tau * uv.X);
        (float outwards, float up) = MathF.SinCos(angle * Scalar.DegreesToRadians);
        return (new(cos * radius, height, sin * radius), new(cos * outwards, up, sin * outwards), uv);
    });

    /// <summary>An end of the cylinder.</summary>
    private static Grid Disc(float height) => new(Sides, 1, uv =>
    {
        (float sin, float cos) = MathF.SinCos(MathF.Tau * uv.X);
        Vector2 point = uv.Y == (height > 0f ? 0f : 1f) ? new Vector2(cos, sin) * 0.5f : Vector2.Zero;
        return (new(point.X, height, point.Y), new(0f, height, 0f), point + new Vector2(0.5f));
    });

    /// <summary>A side of the cube. Its corners are exactly where those of its neighbours are, so that they can be shared.</summary>
    private static Grid Side(Vector3 normal)
    {
        Vector3 up = normal.Y == 0f ? Axis.Up : Axis.Forward * normal.Y;
        return Square(normal * 0.5f, Vector3.Cross(normal, up), up);
    }

    private static Grid Square(Vector3 center, Vector3 right, Vector3 up, int cells = 1)
    {
        Vector3 normal = Vector3.Cross(up, right).Normalized();
        return new(cells, cells, uv => (center + right * (uv.X - 0.5f) + up * (uv.Y - 0.5f), normal, uv));
    }

    private static Mesh Make(Grid[] grids)
    {
        List<Vector3> vertices = [], normals = [];
        List<Vector2> texCoords = [];
        List<int> triangles = [];
        foreach ((int columns, int rows, var corner) in grids)
        {
            for (int i = 0; i < (columns + 1) * (rows + 1); i++)
            {
                (int row, int column) = Math.DivRem(i, columns + 1);
                (Vector3 point, Vector3 normal, Vector2 texCoord) = corner(new((float)column / columns, (float)row / rows));
                int here = vertices.Count, below = here - columns - 1;
                if (row > 0 && column > 0)
                    triangles.AddRange([below - 1, here - 1, here, here, below, below - 1]);
                vertices.Add(point);
                normals.Add(normal);
                texCoords.Add(texCoord);
            }
        }
        return new() { Vertices = vertices.ToArray(), Normals = normals.ToArray(), TexCoords = texCoords.ToArray(), Triangles = triangles.ToArray() };
    }

    /// <summary>A surface of some columns and rows.</summary>
    /// <param name="Corner">Gives point, normal and texture coordinate for a place, which runs from (0, 0) to (1, 1).</param>
    private sealed record Grid(int Columns, int Rows, Func<Vector2, (Vector3 Point, Vector3 Normal, Vector2 TexCoord)> Corner);
}
