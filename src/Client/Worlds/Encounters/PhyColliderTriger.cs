using System.Collections;
using Engine.Collisions;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Worlds.Encounters;

/// <summary>Lets things that come into its trigger volume turn transparent, and back again when they leave it.</summary>
/// <remarks>Only materials that can dissolve take part; each thing gets its own copy. Where volumes overlap it stays transparent until it has left all.</remarks>
[ForScripts]
public sealed class PhyColliderTriger : ScriptComponent, IListed<PhyColliderTriger>
{
    /// <summary>What a frame adds; from one end to the other it takes 23.</summary>
    private const float Step = 0.036f;

    private const float Least = 0.2f;

    /// <summary>The keyword of materials that turn transparent.</summary>
    private const string Dissolves = "ENABLE_TRANSDISSOLVE";

    /// <summary>Seconds after leaving before a thing can be opaque again.</summary>
    private const float RestoreDelay = 1.5f;

    private readonly Dictionary<Collider, TriggerEntry> _entries = [];

    /// <summary>Waits some seconds and then does something, once <see cref="ScriptComponent.StartRoutine"/> runs it.</summary>
    public static IEnumerator DelayToInvokeDo(Action action, float seconds) => Wait.Then(seconds, action);

    /// <summary>Makes everything opaque again and forgets it.</summary>
    public void ClearData()
    {
        foreach ((Collider collider, TriggerEntry entry) in _entries)
        {
            if (FindOther(collider) is null && MaterialOf(collider) is { } material)
                Restore(material, entry.SavedRenderQueue);
        }
        _entries.Clear();
    }

    public override void OnDisable() => ClearData();

    public override void OnTriggerEnter(Collider other)
    {
        if (!IsActiveAndEnabled || MaterialOf(other) is not { } material)
            return;
        if (FindOther(other) is { } volume)
        {
            TriggerEntry known = volume._entries[other];
            _entries[other] = known with { LeftAt = null };
            if (known.LeftAt is not null)
                volume._entries.Remove(other); // it would turn it opaque in here
        }
        else // this volume may have changed the material already, and so its queue
            _entries[other] = new(material.IsKeywordEnabled(Dissolves) ? material.Shader.RenderQueue : material.RenderQueue);
        Dissolve(material, RenderQueue.Transparent);
    }

    public override void OnTriggerExit(Collider other)
    {
        if (!_entries.TryGetValue(other, out TriggerEntry? entry))
            return;
        if (FindOther(other) is not null)
        {
            _entries.Remove(other);
            return;
        }
        entry.LeftAt = Clock.Time;
        if (MaterialOf(other) is { } material)
            Dissolve(material, RenderQueue.Geometry);
    }

    public override void OnFrame()
    {
        foreach ((Collider collider, TriggerEntry entry) in _entries)
        {
            if (MaterialOf(collider) is not { } material)
            {
                _entries.Remove(collider);
                continue;
            }
            entry.Progress = Math.Clamp(entry.Progress + (entry.LeftAt is null ? Step : -Step), Least, 1f);
            material.SetFloat("_DissolveFactor", entry.Progress);
            if (entry.Progress > Least || entry.LeftAt is not { } leftAt || Clock.Time - leftAt < RestoreDelay)
                continue;
            Restore(material, entry.SavedRenderQueue);
            _entries.Remove(collider);
        }
    }

    /// <summary>Another volume that changes a thing; none when this one is alone with it.</summary>
    private PhyColliderTriger? FindOther(Collider collider)
    {
        foreach (PhyColliderTriger volume in World.Active<PhyColliderTriger>())
        {
            if (volume != this && volume._entries.ContainsKey(collider))
                return volume;
        }
        return null;
    }

    private static Material? MaterialOf(Collider collider)
        => collider.Exists() && collider.GetComponent<Renderer>() is { } renderer && renderer.SharedMaterial.Exists()
            && renderer.SharedMaterial.HasProperty("_DissolveFactor") ? renderer.Material : null;

    private static void Dissolve(Material material, int queue)
    {
        material.EnableKeyword(Dissolves);
        material.SetFloat("_trans_dissolve", 1f);
        SetBlend(material, BlendFactor.SourceAlpha, BlendFactor.OneMinusSourceAlpha);
        material.RenderQueue = queue;
    }

    /// <summary>Gives a material back the look that belongs to its place in the drawing order.</summary>
    private static void Restore(Material material, int queue)
    {
        material.RenderQueue = queue;
        material.DisableKeyword(Dissolves);
        material.SetFloat("_trans_dissolve", 0f);
        bool isTransparent = queue == RenderQueue.Transparent;
        SetBlend(material, isTransparent ? BlendFactor.SourceAlpha : BlendFactor.One, isTransparent ? BlendFactor.OneMinusSourceAlpha : BlendFactor.Zero);
        material.SetKeyword("_ALPHATEST_ON", queue == RenderQueue.AlphaTest);
        material.DisableKeyword("_ALPHABLEND_ON");
        material.SetKeyword("_ALPHAPREMULTIPLY_ON", isTransparent);
    }

    private static void SetBlend(Material material, BlendFactor source, BlendFactor target)
    {
        material.SetInt("_SrcBlend", (int)source);
        material.SetInt("_DstBlend", (int)target);
    }
}
