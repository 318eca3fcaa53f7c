using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>Makes upright bands, such as the fence around an area.</summary>
public static class RibbonMeshBuilder
{
    private const float Below = 1f;
    private const float Above = 2f;

    /// <summary>How often the texture repeats on a metre.</summary>
    private const float Repeats = 0.2f;

    /// <summary>Gives an object's mesh filter a closed band along points of the ground; a single point leaves it as it is.</summary>
    public static void CreateMesh(GameObject target, Vector3[] points)
    {
        if (points.Length < 2)
            return;
        Vector3[] vertices = new Vector3[2 * points.Length];
        Vector2[] uvs = new Vector2[2 * points.Length];
        int[] triangles = new int[6 * points.Length];
        float length = 0f;
        for (int i = 0; i < points.Length; i++)
        {
            if (i > 0)
                length += Vector3.Distance(points[i - 1].Flat(), points[i].Flat());
            int low = 2 * i, next = 2 * ((i + 1) % points.Length);
            (vertices[low], vertices[low + 1]) = (points[i] - Below * Axis.Up, points[i] + Above * Axis.Up);
            (uvs[low], uvs[low + 1]) = (new(length * Repeats, 0f), new(length * Repeats, 1f));
            ((ReadOnlySpan<int>)[low, low + 1, next, low + 1, next + 1, next]).CopyTo(triangles.AsSpan(6 * i));
        }
        Mesh mesh = target.GetComponent<MeshFilter>()?.Mesh ?? throw new ArgumentException("the object has no mesh filter", nameof(target));
        mesh.Clear();
        mesh.Vertices = vertices;
        mesh.TexCoords = uvs;
        mesh.Triangles = triangles;
    }
}
