using System.Runtime.CompilerServices;
using Engine.Particles;
using Engine.UI.Canvases;

namespace Client.Fx.Surfaces;

/// <summary>Keeps particles before or behind the panel of its canvas while that changes its place among the others.</summary>
[ForScripts]
public sealed class ParticleOrderLayerAuto : ScriptComponent
{
    private readonly ConditionalWeakTable<ParticleRenderer, StrongBox<int>> _offsets = []; // from the canvas; particles come and go
    private Canvas? _canvas;
    private int _canvasOrder;

    public override void OnCreate() => _canvasOrder = GetComponent<Canvas>()?.SortingOrder ?? 0;

    public override void OnStart() => ReGetCompenent();

    public override void OnFrame()
    {
        if (!_canvas.Exists() || _canvas.SortingOrder == _canvasOrder)
            return;
        _canvasOrder = _canvas.SortingOrder;
        UpdateSortingOder();
    }

    /// <summary>Takes in all particles below, at the distance from the canvas that they have now.</summary>
    public void ReGetCompenent()
    {
        _canvas = GetComponent<Canvas>();
        foreach (ParticleRenderer renderer in ParticleLayerControl.Of(GameObject))
            _offsets.AddOrUpdate(renderer, new(renderer.SortingOrder - _canvasOrder));
        OnFrame();
    }

    public void UpdateSortingOder()
    {
        foreach ((ParticleRenderer renderer, StrongBox<int> offset) in _offsets)
            renderer.IfExists()?.SortingOrder = _canvasOrder + offset.Value;
    }

    public void AddComponent(ParticleSystem? particles)
    {
        if (particles?.GetComponent<ParticleRenderer>() is { } renderer)
            _offsets.AddOrUpdate(renderer, new(renderer.SortingOrder - _canvasOrder));
    }

    public void RemoveConponent(ParticleSystem? particles)
    {
        if (particles?.GetComponent<ParticleRenderer>() is { } renderer)
            _offsets.Remove(renderer);
    }
}
