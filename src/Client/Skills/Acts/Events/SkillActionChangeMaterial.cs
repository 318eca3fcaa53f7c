/*
 * Finds the named renderers and loads their new materials once, in the constructor, and keeps the
 * complete pairs in _swaps. OnTrigger puts these materials on through Change and, in the mode
 * SwapAndDeathTick, goes on to Dissolve, which prepares the other parts and starts the performer's
 * death tick. End stops that tick and writes no material itself.
 */
using Client.Skills.Units;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Skills.Acts.Events;

/// <summary>Gives parts of the performer other materials for a while; he may dissolve at the same time.</summary>
public sealed class SkillActionChangeMaterial : SkillPerformEvent
{
    private static readonly ChangeableProperty<Renderer, Material?> Surface
        = new(static renderer => renderer.SharedMaterial, static (renderer, material) => renderer.SharedMaterial = material);

    private static readonly int DissolveThreshold = Shader.PropertyToId("_DissolveThreshold");

    /// <summary>
    /// Neither side checks for null, so this may be used only on a renderer whose material exists
    /// and has the property, as Dissolve makes sure.
    /// </summary>
    private static readonly ChangeableProperty<Renderer, float> Dissolution
        = new(static renderer => renderer.SharedMaterial!.GetFloat(DissolveThreshold), static (renderer, share) => renderer.Material!.SetFloat(DissolveThreshold, share));

    private readonly SkillActionChangeMaterialData _data;
    private readonly List<(Renderer Renderer, Material Material, ChangeMaterialData Data)> _swaps = [];

    public SkillActionChangeMaterial(SkillActionChangeMaterialData data, SkillPreviewActorBuilder owner) : base(data, owner)
    {
        _data = data;
        Renderer[] renderers = owner.GetModelObject().GetComponentsInChildren<Renderer>(includeInactive: true);
        foreach (ChangeMaterialData swap in data.Materials)
        {
            // Find takes the first renderer of that name, so a second one with the same name keeps
            // its material.
            if (Array.Find(renderers, renderer => renderer.Name == swap.Render) is { } renderer && LoadAsset<Material>(swap.Material) is { } material)
                _swaps.Add((renderer, material, swap));
        }
    }

    /// <summary>Parts that weren't found are left out.</summary>
    public override SkillPerformEventData? GetData()
    {
        // The record itself is cut down: of three entries with one part missing, two remain.
        _data.Materials = [.. _swaps.Select(swap => swap.Data)];
        return _swaps.Count > 0 ? base.GetData() : null;
    }

    protected override void OnTrigger()
    {
        EndAfter(_data.Duration);
        foreach ((Renderer renderer, Material material, _) in _swaps)
        {
            if (renderer.Exists() && material.Exists())
                Change(Surface, renderer, material);
        }
        if (_swaps.Count > 0 && (MaterialChangeMode)_data.MaterialMode == MaterialChangeMode.SwapAndDeathTick)
            Dissolve();
    }

    protected override void End() => Owner.EndDeathTick();

    /// <remarks>Parts that keep their material have to come back too.</remarks>
    private void Dissolve()
    {
        foreach (Renderer renderer in Owner.GetModelObject().GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            // Parts swapped by OnTrigger are passed over; any other whose material has the
            // threshold is set to 0 before the tick starts.
            if (!_swaps.Exists(swap => swap.Renderer == renderer) && renderer.SharedMaterial is { } material && material.Exists() && material.HasProperty(DissolveThreshold))
                Change(Dissolution, renderer, 0f);
        }
        Owner.StartDeathTick();
    }
}
