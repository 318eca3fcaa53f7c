using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>All things of one kind that <see cref="InstanceeRender"/> draws.</summary>
internal sealed class InstanceBatch(Mesh mesh, Material material)
{
    private readonly Dictionary<int, (Matrix4x4 Placement, MeshRenderer Renderer)> _members = [];
    private Matrix4x4[]? _matrices; // null: out of date

    public Mesh Mesh => mesh;

    public Material Material => material;

    public ReadOnlySpan<Matrix4x4> Matrices => _matrices ??= [.. _members.Values.Select(member => member.Placement)];

    /// <exception cref="ArgumentException">There is one with this number already.</exception>
    public void Add(int id, MeshRenderer renderer)
    {
        _members.Add(id, (renderer.Transform.LocalToWorld, renderer));
        _matrices = null;
    }

    public void Remove(int id)
    {
        _members.Remove(id);
        _matrices = null;
    }

    /// <summary>Lets all of them draw themselves again.</summary>
    public void Release()
    {
        foreach ((_, MeshRenderer renderer) in _members.Values)
            renderer.IfExists()?.Enabled = true;
    }
}
