using Engine.Animation;
using Engine.Particles;
using Engine.Rendering.Renderers;

namespace Client.Fx.Playing;

/// <summary>Stands on the root of an effect's template and groups its parts by the level of detail that they need.</summary>
public sealed class FxLOD : ScriptComponent
{
    /// <summary>The level that shows everything.</summary>
    public const int FullLevel = 3;

    /// <summary>Parts that only show at level 3.</summary>
    public GameObject?[] high_gameobject = [];

    /// <summary>Parts that show at levels 2 and 3.</summary>
    public GameObject?[] normal_gameobject = [];

    /// <summary>Parts that show at levels 1 to 3.</summary>
    public GameObject?[] low_gameobject = [];

    [Saved]
    private FxCostLevel _costLevel = FxCostLevel.High;

    private ParticleSystem[] _particles = [];

    /// <summary>How expensive the effect is; setting it also shows the detail level of the same number.</summary>
    public FxCostLevel costLevel
    {
        get => _costLevel;
        set
        {
            _costLevel = value;
            TurnEnable(true, (int)value);
        }
    }

    public override void OnCreate() => _particles = GetComponentsInChildren<ParticleSystem>(includeInactive: true);

    /// <summary>Shows the parts of a level and starts their particles from nothing, or hides everything.</summary>
    /// <param name="level">1 to 3; any other leaves the parts as they are.</param>
    public void TurnEnable(bool enable, int level = FullLevel)
    {
        if (!enable || level is >= 1 and <= FullLevel)
        {
            high_gameobject.SetActive(enable && level == 3);
            normal_gameobject.SetActive(enable && level >= 2);
            low_gameobject.SetActive(enable);
        }
        foreach (ParticleSystem system in _particles)
        {
            if (!system.Exists())
                continue;
            if (!enable)
                system.Stop(withChildren: false);
            if (!enable || system.GameObject.ActiveInHierarchy)
                system.Clear(withChildren: false);
            if (enable && system.GameObject.ActiveInHierarchy)
                system.Play(withChildren: false);
        }
    }

    /// <summary>Adds the objects that show something, for whoever fills the groups of a template; none twice.</summary>
    public static void LoadFxObjs(List<GameObject> list, IEnumerable<GameObject?>? objects)
    {
        foreach (GameObject? candidate in objects ?? [])
        {
            if (candidate.Exists() && ShowsSomething(candidate) && !list.Contains(candidate))
                list.Add(candidate);
        }
    }

    /// <summary>As <see cref="LoadFxObjs"/>, for everything below an object.</summary>
    public static void CollectFxObjs(List<GameObject> list, GameObject? root)
    {
        if (root.Exists())
            LoadFxObjs(list, root.GetComponentsInChildren<Transform>(includeInactive: true).Skip(1).Select(part => part.GameObject));
    }

    private static bool ShowsSomething(GameObject part)
        => part.GetComponent<ParticleSystem>() is not null || part.GetComponent<MeshRenderer>() is not null
            || part.GetComponent<ClipDriver>() is not null || part.GetComponent<TrailRenderer>() is not null;
}
