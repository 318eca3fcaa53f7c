namespace Engine.Rendering;

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> beside it.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? _filter;

    public override Bounds Bounds => Mesh is { } mesh
        ? mesh.Bounds.Transform(Transform.LocalToWorld)
        : new(Transform.Position, Vector3.Zero);

    internal Mesh? Mesh
    {
        get
        {
            if (!_filter.Exists())
                _filter = GetComponent<MeshFilter>();
            return _filter?.SharedMesh is { } mesh && mesh.Exists() ? mesh : null;
        }
    }
}
