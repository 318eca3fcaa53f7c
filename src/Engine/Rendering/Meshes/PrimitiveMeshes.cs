namespace Engine.Rendering.Meshes;

/// <summary>The built-in meshes, made at first use and shared.</summary>
public static class PrimitiveMeshes
{
    private static readonly Mesh?[] Made = new Mesh?[Enum.GetValues<PrimitiveKind>().Length];

    public static Mesh Get(PrimitiveKind kind)
    {
        ref Mesh? mesh = ref Made[(int)kind];
        if (!mesh.Exists())
        {
            mesh = kind switch
            {
                PrimitiveKind.Sphere => Round([.. Arc(0f, 0.5f, 0f, 180f, 16)], 24),
                PrimitiveKind.Capsule => Round([.. Arc(0.5f, 0.5f, 0f, 90f, 8), .. Arc(-0.5f, 0.5f, 90f, 180f, 8)], 24),
                PrimitiveKind.Cylinder => Cylinder(),
                PrimitiveKind.Cube => Cube(),
                PrimitiveKind.Plane => Plane(),
                _ => Quad(),
            };
            mesh.Name = kind.ToString();
        }
        return mesh;
    }

    /// <summary>Height, radius and the normal's angle from straight up, along a quarter or half circle.</summary>
    private static IEnumerable<(float Height, float Radius, float Angle)> Arc(float center, float radius, float from, float to, int steps)
    {
        for (int i = 0; i <= steps; i++)
        {
            float angle = float.Lerp(from, to, (float)i / steps) * Scalar.DegreesToRadians;
            yield return (center + MathF.Cos(angle) * radius, MathF.Sin(angle) * radius, angle);
        }
    }

    /// <summary>Turns an outline, from top to bottom, about the vertical axis.</summary>
    private static Mesh Round((float Height, float Radius, float Angle)[] outline, int sides)
    {
        List<Vector3> vertices = [], normals = [];
        List<Vector2> texCoords = [];
        List<int> triangles = [];
        for (int ring = 0; ring < outline.Length; ring++)
        {
            (float height, float radius, float angle) = outline[ring];
            for (int side = 0; side <= sides; side++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * side / sides);
                vertices.Add(new(cos * radius, height, sin * radius));
                normals.Add(new(cos * MathF.Sin(angle), MathF.Cos(angle), sin * MathF.Sin(angle)));
                texCoords.Add(new((float)side / sides, 1f - (float)ring / (outline.Length - 1)));
                if (ring > 0 && side > 0)
                    AddQuad(triangles, vertices.Count - 2, vertices.Count - 3 - sides, vertices.Count - 2 - sides, vertices.Count - 1);
            }
        }
        return Make(vertices, normals, texCoords, triangles);
    }

    private static Mesh Cylinder()
    {
        const int Sides = 24;
        Mesh body = Round([(1f, 0.5f, MathF.PI / 2f), (-1f, 0.5f, MathF.PI / 2f)], Sides);
        List<Vector3> vertices = [.. body.Vertices], normals = [.. body.Normals];
        List<Vector2> texCoords = [.. body.TexCoords];
        List<int> triangles = [.. body.Triangles];
        foreach (float end in new[] { 1f, -1f })
        {
            int first = vertices.Count;
            for (int side = 0; side < Sides; side++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * side / Sides);
                vertices.Add(new(cos * 0.5f, end, sin * 0.5f));
                normals.Add(new(0f, end, 0f));
                texCoords.Add(new(cos * 0.5f + 0.5f, sin * 0.5f + 0.5f));
                if (side >= 2)
                    triangles.AddRange(end > 0f ? [first, first + side, first + side - 1] : [first, first + side - 1, first + side]);
            }
        }
        return Make(vertices, normals, texCoords, triangles);
    }

    private static Mesh Cube()
    {
        List<Vector3> vertices = [], normals = [];
        List<Vector2> texCoords = [];
        List<int> triangles = [];
        foreach (Vector3 normal in new[] { Axis.Forward, -Axis.Forward, Axis.Right, -Axis.Right, Axis.Up, -Axis.Up })
        {
            Quaternion turn = Rotations.Look(-normal);
            AddFace(vertices, normals, texCoords, triangles, turn, normal * 0.5f);
        }
        return Make(vertices, normals, texCoords, triangles);
    }

    private static Mesh Quad()
    {
        List<Vector3> vertices = [], normals = [];
        List<Vector2> texCoords = [];
        List<int> triangles = [];
        AddFace(vertices, normals, texCoords, triangles, Quaternion.Identity, Vector3.Zero);
        return Make(vertices, normals, texCoords, triangles);
    }

    private static Mesh Plane()
    {
        const int Cells = 10;
        List<Vector3> vertices = [], normals = [];
        List<Vector2> texCoords = [];
        List<int> triangles = [];
        for (int z = 0; z <= Cells; z++)
        {
            for (int x = 0; x <= Cells; x++)
            {
                vertices.Add(new(x - Cells / 2f, 0f, z - Cells / 2f));
                normals.Add(Axis.Up);
                texCoords.Add(new((float)x / Cells, (float)z / Cells));
                if (x > 0 && z > 0)
                    AddQuad(triangles, vertices.Count - 3 - Cells, vertices.Count - 2, vertices.Count - 1, vertices.Count - 2 - Cells);
            }
        }
        return Make(vertices, normals, texCoords, triangles);
    }

    /// <summary>A square of edge 1 that faces backwards before it is turned.</summary>
    private static void AddFace(
        List<Vector3> vertices, List<Vector3> normals, List<Vector2> texCoords, List<int> triangles, Quaternion turn, Vector3 center)
    {
        int first = vertices.Count;
        foreach (Vector2 corner in new[] { Vector2.Zero, new Vector2(0f, 1f), Vector2.One, new Vector2(1f, 0f) })
        {
            vertices.Add(center + turn.Rotate(new(corner - new Vector2(0.5f), 0f)));
            normals.Add(turn.Rotate(-Axis.Forward));
            texCoords.Add(corner);
        }
        AddQuad(triangles, first, first + 1, first + 2, first + 3);
    }

    /// <summary>Corners in clockwise order.</summary>
    private static void AddQuad(List<int> triangles, int a, int b, int c, int d) => triangles.AddRange([a, b, c, c, d, a]);

    private static Mesh Make(List<Vector3> vertices, List<Vector3> normals, List<Vector2> texCoords, List<int> triangles) => new()
    {
        Vertices = vertices.ToArray(),
        Normals = normals.ToArray(),
        TexCoords = texCoords.ToArray(),
        Triangles = triangles.ToArray(),
    };
}
