using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Tools.Maps;

/// <summary>Collects triangles and shows them with an object of its own.</summary>
public sealed class DebugMeshBuilder
{
    public List<NavDebugHelper> triangles = [];
    public GameObject? renderObject;
    public MeshFilter? meshFilter;
    public MeshRenderer? meshRenderer;
    public Mesh? mesh;

    /// <summary>Whether the bounds are those of the triangles.</summary>
    public bool boundsValid;

    public Vector3 boundsMin, boundsMax, boundsCenter;

    public void AddTriangle(NavDebugHelper triangle)
    {
        triangles.Add(triangle);
        boundsValid = false;
    }

    public void Clear()
    {
        triangles.Clear();
        boundsValid = false;
    }

    /// <summary>Names the object and its material; makes it at first.</summary>
    public GameObject CreateRenderObject(string name, Material? material)
    {
        if (!renderObject.Exists())
            AttachRenderObject(new(name));
        renderObject!.Name = name;
        meshRenderer!.SharedMaterial = material;
        return renderObject;
    }

    /// <summary>Shows the triangles with an object from now on.</summary>
    public void AttachRenderObject(GameObject target)
    {
        renderObject = target;
        meshFilter = target.GetOrAddComponent<MeshFilter>();
        meshRenderer = target.GetOrAddComponent<MeshRenderer>();
        meshFilter.SharedMesh = mesh = new();
        boundsValid = false;
    }

    /// <summary>Fills the mesh with the triangles, each with corners of its own.</summary>
    public void Rebuild()
    {
        if (!mesh.Exists())
            return;
        mesh.Clear();
        mesh.Vertices = triangles.SelectMany(triangle => triangle.vertices).ToArray();
        mesh.Triangles = Enumerable.Range(0, 3 * triangles.Count).ToArray();
        mesh.Colors = triangles.SelectMany(triangle => triangle.colors).Select(color => (Color32)color).ToArray();
    }

    public void UpdateBounds()
    {
        boundsCenter = ComputeBounds(triangles, 0, triangles.Count, out boundsMin, out boundsMax);
        boundsValid = true;
    }

    /// <summary>The bounds of some triangles, from the first up to the end, and their middle.</summary>
    public static Vector3 ComputeBounds(List<NavDebugHelper> triangles, int first, int end, out Vector3 min, out Vector3 max)
    {
        (min, max) = (new(float.MaxValue), new(-float.MaxValue));
        if (triangles.Count == 0)
            return Vector3.Zero;
        foreach (Vector3 corner in triangles[first..end].SelectMany(triangle => triangle.vertices))
            (min, max) = (Vector3.Min(min, corner), Vector3.Max(max, corner));
        return min + (max - min) / 2f;
    }
}
