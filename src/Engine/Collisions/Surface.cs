namespace Engine.Collisions;

/// <summary>Triangles in their own space, made for quick tests. It has an outside but no inside.</summary>
public abstract class Surface
{
    public abstract Bounds Bounds { get; }

    /// <summary>Finds the first triangle whose front a ray hits within its length, which is shortened to the hit.</summary>
    /// <remarks>The direction may have any length; distances count in it.</remarks>
    internal abstract bool Cast(Vector3 origin, Vector3 direction, ref float length, out int triangle, out Vector2 weights);

    /// <summary>Adds the numbers of all triangles that may touch a box to a list.</summary>
    internal abstract void Collect(Vector3 min, Vector3 max, List<int> triangles);

    internal abstract Triangle TriangleAt(int index);

    internal abstract Vector2 TextureCoordinateAt(int index, Vector2 weights);
}
