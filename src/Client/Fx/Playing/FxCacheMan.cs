using Client.Core;

namespace Client.Fx.Playing;

/// <summary>The one service through which effects are shown: ask for one by its path, place it, play it.</summary>
/// <remarks>
/// Everything comes from pools and goes back there by itself when it has ended. When too many effects are about, the less
/// important ones give way.
/// </remarks>
[ForScripts]
public sealed partial class FxCacheMan : ScriptComponent
{
    /// <summary>What counts when nobody says how important an effect is.</summary>
    internal const int UsualPriority = 3;

    private const int SweepInterval = 60; // frames

    private readonly Dictionary<string, FxCache> _caches = [];
    private readonly List<FxOne> _live = []; // in the order in which they were handed out
    private Transform _unused = null!, _assets = null!;

    public static FxCacheMan Instance => Singleton<FxCacheMan>.FindOr(static () =>
    {
        GameObject made = new(nameof(FxCacheMan));
        made.Transform.Position = new(0f, -1000f, 0f);
        return made.AddComponent<FxCacheMan>();
    });

    /// <summary>Seconds that the template of an effect stays loaded when nobody uses it; 0 or less: for ever.</summary>
    [Saved]
    public int cacheReleaseTime { get; set; } = -1;

    /// <summary>The most templates to keep loaded.</summary>
    [Saved]
    public int maxCacheCount { get; set; } = 30;

    /// <summary>Whether effects that start now are invisible.</summary>
    [Saved]
    public bool RenderHide { get; set; }

    /// <summary>Beyond this many live effects, each new one takes the place of a less important one.</summary>
    [Saved]
    public int maxFxCount { get; set => field = value > 0 ? value : field; } = 20;

    /// <summary>The most effect objects to keep for later.</summary>
    [Saved]
    public int maxUnusedFxCount { get; set => field = value > 0 ? value : field; } = 20;

    public override void OnCreate()
    {
        _unused = Transform.AddChild("unused FxOne");
        _assets = Transform.AddChild("assets");
    }

    public override void OnFrame()
    {
        if (Clock.FrameCount % SweepInterval == 0)
            Sweep();
    }

    /// <summary>Hands out an effect, which the caller places and plays.</summary>
    /// <param name="path">The effect's template.</param>
    /// <param name="priority">The smaller, the more important.</param>
    /// <returns>None when all others are more important, or when the template can't be loaded.</returns>
    public FxOne? RequestFx(string path, int priority)
    {
        if (!MakeRoomFor(path, priority) || (Find(path) ?? AddCache(path)) is not { HasFailed: false } cache)
            return null;
        FxOne fx = TakeFxOne();
        fx.priority = priority;
        cache.Touch(fx);
        return fx;
    }

    /// <summary>Ends an effect and puts it back into the pool; also how the owner of a stable one is done with it.</summary>
    public void GiveBack(FxOne fx)
    {
        if (fx.IsHeld)
        {
            fx.Stable = false;
            fx.Stop(); // which comes back here
            return;
        }
        RemoveFx(fx);
        fx.Name = "fx_del";
        fx.Transform.SetParent(_unused, keepWorldPlacement: false);
        fx.GameObject.SetActive(false);
    }

    /// <summary>No longer counts an effect among the live ones.</summary>
    public void RemoveFx(FxOne fx) => _live.Remove(fx);

    /// <summary>Lets go of all templates that no effect uses.</summary>
    public void ReleaseAllFxCache()
    {
        foreach (FxCache cache in _caches.Values.Where(static cache => !cache.IsUsed).ToArray())
            Release(cache);
    }

    /// <summary>Loads the template of an effect again that was released while the effect stood still.</summary>
    internal void Reload(FxOne fx) => (Find(fx.mName) ?? AddCache(fx.mName))?.Touch(fx);

    /// <summary>The first child that hasn't been destroyed in this frame.</summary>
    internal static Transform? FirstChildOf(Transform parent)
    {
        foreach (Transform child in parent.Children)
        {
            if (child.Exists())
                return child;
        }
        return null;
    }

    /// <summary>Stops a less important effect if there are too many.</summary>
    /// <returns>False when all others are more important.</returns>
    private bool MakeRoomFor(string path, int priority)
    {
        if (_live.Count <= maxFxCount)
            return true;
        FxOne[] others = [.. _live.Where(static fx => !fx.Stable && fx.Exists())];
        if (others.Length <= maxFxCount)
            return true;
        if (Array.Find(others, fx => fx.priority >= priority) is not { } victim)
        {
            Log.Info($"can't play fx:{path} due to too lower priority");
            return false;
        }
        victim.Stop();
        return true;
    }

    private FxCache? Find(string path) => _caches.GetValueOrDefault(path);

    /// <summary>Begins to load a template, in place of another if there are too many.</summary>
    private FxCache? AddCache(string path)
    {
        if (_caches.Count >= maxCacheCount && !ReleaseOne())
        {
            Log.Warning($"同时存在的fxcache过多，舍弃该特效{path}");
            return null;
        }
        if (Find(path) is { } added) // by a script that heard of the end of an effect just now
            return added;
        FxCache cache = _assets.AddChild(path).GameObject.AddComponent<FxCache>();
        _caches.Add(path, cache);
        cache.InitWithTemplate(this, path);
        cache.GameObject.SetActive(false);
        return cache;
    }

    /// <summary>Lets go of the template that nobody has used for the longest time, else of the one whose effects have stood still for longest.</summary>
    private bool ReleaseOne()
    {
        FxCache? idle = _caches.Values.Where(static cache => !cache.IsUsed).MinBy(static cache => cache.lastReleaseTime);
        if ((idle ?? _caches.Values.MinBy(static cache => cache.lastUseTime)) is not { } victim)
            return false;
        if (idle is null)
            Log.Warning($"已达fxcache上限，强制释放特效{victim.m_name}");
        Release(victim);
        return true;
    }

    private void Release(FxCache cache)
    {
        _caches.Remove(cache.m_name);
        cache.SetDestroy();
        cache.GameObject.Destroy();
    }

    private FxOne TakeFxOne()
    {
        FxOne fx;
        if (FirstChildOf(_unused) is { } unused)
        {
            fx = unused.GetComponent<FxOne>()!;
            unused.SetParent(Transform, keepWorldPlacement: false);
        }
        else
            fx = Transform.AddChild("fx").GameObject.AddComponent<FxOne>();
        fx.Name = "fx";
        fx.GameObject.Layer = 0;
        fx.Transform.LocalScale = Vector3.One;
        fx.Transform.Rotation = Quaternion.Identity;
        fx.Transform.Position = Vector3.Zero;
        fx.Renew();
        _live.Add(fx);
        return fx;
    }

    /// <summary>Lets go of one template that nobody has used for a while, and of effect objects beyond the number to keep.</summary>
    private void Sweep()
    {
        if (cacheReleaseTime > 0
            && _caches.Values.FirstOrDefault(cache => !cache.IsUsed && Clock.Time - cache.lastReleaseTime >= cacheReleaseTime) is { } idle)
            Release(idle);
        for (int surplus = _unused.ChildCount - maxUnusedFxCount; surplus > 0; surplus--)
            _unused.GetChild(surplus - 1).GameObject.Destroy();
    }
}
