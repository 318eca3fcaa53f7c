using Client.Skills.Acts.Records;
using Client.Skills.Units;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Skills.Acts.Events;

/// <summary>Gives parts of the performer other materials for a while; he may dissolve at the same time.</summary>
public sealed class SkillActionChangeMaterial : SkillPerformEvent
{
    private const int SwapAndDeathTick = 1;

    private readonly SkillLogicNodeC _data;
    private readonly List<(Renderer Renderer, Material Material, ChangeMaterialData Data)> _swaps = [];
    private readonly Stack<(Renderer Renderer, Material? Material)> _savedMaterials = [];
    private float? _endTime;

    public SkillActionChangeMaterial(SkillLogicNodeC data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        Renderer[] renderers = owner.GetModelObject().GetComponentsInChildren<Renderer>(includeInactive: true);
        foreach (ChangeMaterialData swap in data.Materials)
        {
            if (Array.Find(renderers, renderer => renderer.Name == swap.Render) is { } renderer && LoadAsset<Material>(swap.Material) is { } material)
                _swaps.Add((renderer, material, swap));
        }
    }

    protected override IReadOnlySet<SkillWinType> WinTypes => FirstWindow;

    public override void OnTrigger()
    {
        Restore();
        _endTime = CurrentTime + _data.Duration;
        foreach ((Renderer renderer, Material material, _) in _swaps)
        {
            if (!renderer.Exists() || !material.Exists())
                continue;
            _savedMaterials.Push((renderer, renderer.SharedMaterial));
            renderer.SharedMaterial = material;
            if (_data.MaterialMode == SwapAndDeathTick)
                Owner.StartDeathTick();
        }
    }

    public override void Tick(float localTime)
    {
        base.Tick(localTime);
        if (CurrentTime >= _endTime)
            Stop();
    }

    public override void Stop()
    {
        base.Stop();
        Restore();
        _endTime = null;
        Owner.EndDeathTick();
    }

    public override void Release()
    {
        if (_endTime is not null)
            Stop();
    }

    /// <summary>Parts that weren't found are left out.</summary>
    public override SkillPerformEventData? GetData()
    {
        _data.Materials = [.. _swaps.Select(swap => swap.Data)];
        return _swaps.Count > 0 ? base.GetData() : null;
    }

    private void Restore()
    {
        while (_savedMaterials.TryPop(out var saved)) // the last first: a part may have been changed twice
        {
            if (saved.Renderer.Exists())
                saved.Renderer.SharedMaterial = saved.Material;
        }
    }
}
