using Engine.Rendering;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>GPU instancing: draws many equal things that never move with one call.</summary>
/// <remarks>Things of one name are equal: all look like the first of them.</remarks>
[ForScripts]
public sealed class InstanceeRender : ScriptComponent
{
    private readonly Dictionary<string, InstanceBatch> _batches = [];

    /// <summary>Takes over a thing where it stands now.</summary>
    /// <param name="target">It needs a mesh.</param>
    /// <param name="id">Unique among those of its name.</param>
    /// <returns>Always false.</returns>
    public bool RegisterToInstnceRender(GameObject target, int id)
    {
        MeshRenderer renderer = target.GetComponent<MeshRenderer>() ?? throw new ArgumentException($"{target.Name} has no mesh renderer", nameof(target));
        if (!_batches.TryGetValue(target.Name, out InstanceBatch? batch))
        {
            if (target.GetComponent<MeshFilter>()?.SharedMesh is not { } mesh || renderer.Material is not { } material)
                throw new ArgumentException($"{target.Name} has no mesh or no material", nameof(target));
            _batches.Add(target.Name, batch = new(mesh, material));
        }
        batch.Add(id, renderer);
        renderer.Enabled = false;
        return false;
    }

    /// <summary>Lets a thing draw itself again.</summary>
    /// <returns>Whether things of its name have been taken over.</returns>
    public bool UnregisterToInstnceRender(GameObject target, int id)
    {
        if (!_batches.TryGetValue(target.Name, out InstanceBatch? batch))
            return false;
        batch.Remove(id);
        target.GetComponent<MeshRenderer>()?.Enabled = true;
        return true;
    }

    public override void OnFrame()
    {
        foreach (InstanceBatch batch in _batches.Values)
            Graphics.DrawInstanced(batch.Mesh, 0, batch.Material, batch.Matrices);
    }

    public override void OnDestroy()
    {
        foreach (InstanceBatch batch in _batches.Values)
            batch.Release();
    }
}
