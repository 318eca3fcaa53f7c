using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Actors.Looks;

/// <remarks>The dead dissolve: all that draws them and can do so.</remarks>
public sealed partial class ActionComponent
{
    /// <summary>Seconds until nothing is left.</summary>
    private const float DeathTime = 5f;

    private static readonly int DissolveThreshold = Shader.PropertyToId("_DissolveThreshold");

    private readonly List<Renderer> _dissolving = [];
    private float _death = -1f; // how much is gone; below 0: nobody is dying

    public void StartDeathTick()
    {
        GameObject.GetComponentsInChildren(_dissolving, includeInactive: true);
        _death = 0f;
    }

    /// <summary>Leaves the model as far gone as it is.</summary>
    public void EndDeathTick() => _death = -1f;

    public override void OnFrame()
    {
        if (_death < 0f)
            return;
        _death += Clock.FrameTime / DeathTime;
        foreach (Renderer renderer in _dissolving)
        {
            if (renderer.Exists() && renderer.SharedMaterial.Exists() && renderer.SharedMaterial.HasProperty(DissolveThreshold))
                renderer.Material!.SetFloat(DissolveThreshold, _death);
        }
    }
}
