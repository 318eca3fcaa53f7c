using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>One renderer of an actor whose looks change for a while; keeps what to put back afterwards.</summary>
/// <remarks>It writes to the renderer's own first material. When that is replaced, the old one gets its values back.</remarks>
internal sealed class ShaderTweenRenderer(Renderer renderer)
{
    private readonly Dictionary<int, Value> _values = [];
    private Material? _material;

    /// <summary>Takes what a request changes as it is now, to blend from there. Properties that the material lacks are left out.</summary>
    public void CaptureFrom(ShaderTweenRequest request)
    {
        FindMaterial();
        if (!_material.Exists())
            return;
        foreach (int id in request.Targets.Keys)
        {
            if (!_material.HasProperty(id))
                continue;
            Vector4 now = _material.GetVector(id);
            _values[id] = new(_values.TryGetValue(id, out Value old) ? old.Own : now, now, now);
        }
    }

    /// <param name="request">Must have been captured.</param>
    /// <param name="progress">0 is where the request began, 1 what it wants.</param>
    public void Show(ShaderTweenRequest request, float progress)
    {
        if (renderer.Exists() && renderer.SharedMaterial != _material)
            CaptureFrom(request);
        if (!_material.Exists())
            return;
        foreach ((int id, Vector4 target) in request.Targets)
        {
            if (!_values.TryGetValue(id, out Value value))
                continue;
            value.Shown = Vector4.Lerp(value.From, target, progress);
            _material.SetVector(id, value.Shown);
            _values[id] = value;
        }
    }

    /// <summary>Takes what others have written in the meantime as the material's own values.</summary>
    public void SaveBaseValues()
    {
        FindMaterial();
        if (!_material.Exists())
            return;
        foreach ((int id, Value value) in _values.ToArray())
        {
            Vector4 now = _material.GetVector(id);
            if (now != value.Shown)
                _values[id] = value with { Own = now };
        }
    }

    /// <summary>Gives the material its own values back, all but those that the next request changes too.</summary>
    public void Reset(ShaderTweenRequest? next = null)
    {
        foreach ((int id, Value value) in _values)
        {
            if (next?.Targets.ContainsKey(id) == true)
                continue;
            _material.IfExists()?.SetVector(id, value.Own);
            _values.Remove(id);
        }
    }

    private void FindMaterial()
    {
        if (!renderer.Exists() || renderer.SharedMaterial == _material)
            return;
        Reset(); // first: the new material may be a copy of the old one
        _material = renderer.Material;
    }

    /// <param name="Own">What it is when nobody wants anything.</param>
    /// <param name="From">Where the current request began.</param>
    /// <param name="Shown">What was written last.</param>
    private record struct Value(Vector4 Own, Vector4 From, Vector4 Shown);
}
