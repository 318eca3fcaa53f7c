using Engine.Collisions;

namespace Client.Worlds.Encounters;

/// <summary>Shows an effect where trigger colliders of one layer come into its volume.</summary>
public sealed class SceneObjTrigger : ScriptComponent
{
    /// <summary>Things that are destroyed in the volume never leave it, so the count of those in it may grow for ever.</summary>
    private const int MostEffects = 50;

    private readonly List<GameObject> _effects = []; // the effect of the scene first, then its copies
    private int _enterCount;

    /// <summary>The number of the layer.</summary>
    public int m_triggerMask;

    public GameObject? m_particle;

    public override void OnStart()
    {
        if (m_particle.Exists())
            _effects.Add(m_particle);
        else
            Log.Warning("SceneObjTrigger的显示特效是空的，无法显示");
    }

    public override void OnTriggerEnter(Collider other)
    {
        if (other.GameObject.Layer != m_triggerMask || !other.IsTrigger)
            return;
        if (!m_particle.Exists())
        {
            Log.Warning("SceneObjTrigger的无法显示未被挂载的特效，");
            return;
        }
        _effects.RemoveAll(gone => !gone.Exists());
        if (_effects.Count <= Math.Min(_enterCount, MostEffects - 1))
            _effects.Add(m_particle.Clone(m_particle.Transform.Parent));
        GameObject effect = _effects[_enterCount++ % _effects.Count];
        effect.SetActive(false); // so that it begins anew
        effect.Transform.Position = other.Bounds.ClosestPoint(Transform.Position);
        effect.SetActive(true);
    }

    public override void OnTriggerExit(Collider other) => _enterCount = 0;
}
