using Engine.Particles;

namespace Client.Fx.Surfaces;

/// <summary>Puts all particles on and below its object before or behind panels.</summary>
[ForScripts]
public sealed class ParticleLayerControl : ScriptComponent
{
    public void SetOrderInLayer(int order)
    {
        foreach (ParticleRenderer renderer in Of(GameObject))
            renderer.SortingOrder = order;
    }

    public void SetOrderAddSelfInLayer(int delta)
    {
        foreach (ParticleRenderer renderer in Of(GameObject))
            renderer.SortingOrder += delta;
    }

    /// <summary>What draws the particle systems on an object and below it, hidden ones too.</summary>
    internal static IEnumerable<ParticleRenderer> Of(GameObject root)
        => root.GetComponentsInChildren<ParticleSystem>(includeInactive: true).Select(system => system.GetComponent<ParticleRenderer>()).OfType<ParticleRenderer>();
}
