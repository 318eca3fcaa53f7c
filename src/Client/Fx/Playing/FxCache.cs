using Client.Lua;
using Client.Res.Bundles;
using Engine.Rendering.Renderers;

namespace Client.Fx.Playing;

/// <summary>Loads the template of one effect, and lends copies of it to the effects that play it.</summary>
/// <remarks>Its object keeps the copies that nobody uses.</remarks>
public sealed class FxCache : Component
{
    private readonly List<FxOne> _users = [];
    private readonly List<Renderer> _renderers = []; // reused by each search
    private FxCacheMan _manager = null!;
    private GameObject? _template;
    private bool _isLoading = true;

    /// <summary>The path of the template.</summary>
    public string m_name { get; private set; } = "";

    /// <summary>When an effect last ended, in seconds of game time.</summary>
    public float lastReleaseTime { get; private set; }

    /// <summary>When an effect last started or stopped, in seconds of game time.</summary>
    public float lastUseTime { get; private set; }

    /// <summary>Seconds that effects play when nobody says; below 0: until they are stopped.</summary>
    public float mDuration { get; private set; } = -1f;

    /// <summary>Whether somebody holds an effect of this kind, playing or not.</summary>
    public bool IsUsed => _users.Count > 0;

    public bool HasFailed => !this.Exists() || !_isLoading && !_template.Exists();

    public void InitWithTemplate(FxCacheMan manager, string path)
    {
        (_manager, m_name) = (manager, path);
        ResourceCache.AsyncLoadAndUnloadBundle(path, syncIO: false, createImmediate: false, OnTemplateLoaded);
    }

    /// <summary>Lets an effect be one of this kind.</summary>
    public void Touch(FxOne fx)
    {
        _users.Add(fx);
        fx.BecomeOf(this);
    }

    /// <summary>Gives an effect its copy of the template; while that is loading, it comes by itself later.</summary>
    /// <returns>False when there is no template.</returns>
    public bool AttachInstance(FxOne fx)
    {
        lastUseTime = Clock.Time;
        if (_isLoading || HasFailed)
            return !HasFailed;
        if (fx.mDuration < 0f && mDuration > 0f)
            fx.EndAfter(mDuration); // before the copy wakes up, since its tweens ask how long they have
        GameObject instance = FxCacheMan.FirstChildOf(Transform)?.GameObject ?? _template!.Clone(Transform);
        instance.SetActive(true);
        Transform transform = instance.Transform;
        transform.SetParent(fx.Transform, keepWorldPlacement: false);
        (transform.LocalPosition, transform.LocalRotation, transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        fx.mFx = instance;
        fx.mOldLayer = instance.Layer;
        if (fx.GameObject.Layer != 0)
            LuaHelper.SetLayer(instance, fx.GameObject.Layer, recursive: true);
        if (_manager.RenderHide)
            Hide(instance);
        return true;
    }

    /// <summary>Takes the copy back.</summary>
    public void DetachInstance(FxOne fx)
    {
        lastUseTime = Clock.Time;
        GameObject? instance = fx.mFx;
        fx.mFx = null;
        if (!instance.Exists())
            return;
        if (!this.Exists())
        {
            instance.Destroy();
            return;
        }
        if (instance.Layer != fx.mOldLayer)
            LuaHelper.SetLayer(instance, fx.mOldLayer, recursive: true);
        instance.Transform.SetParent(Transform, keepWorldPlacement: false);
        instance.SetActive(false);
    }

    /// <summary>Parts with an effect that has ended or was destroyed.</summary>
    public void OnFxEnd(FxOne fx, bool destroyed)
    {
        _users.Remove(fx);
        lastReleaseTime = Clock.Time;
        if (destroyed)
            _manager.RemoveFx(fx);
        else if (_manager.Exists())
            _manager.GiveBack(fx);
        else
            fx.GameObject.Destroy(); // its owner has saved it from the end of its scene
    }

    /// <summary>Stops all effects, before the template goes.</summary>
    public void SetDestroy()
    {
        foreach (FxOne fx in _users.ToArray())
        {
            if (_users.Contains(fx)) // else a script has ended it, and somebody may have it by now
                fx.Stop();
        }
        _users.Clear(); // stable ones stay with their owners and load the template again when they play
    }

    private void OnTemplateLoaded(EngineObject? asset)
    {
        _isLoading = false;
        if (!this.Exists())
            return;
        _template = asset as GameObject;
        if (_template?.GetComponent<FxDuration>() is { } own)
            mDuration = own.duration;
        foreach (FxOne fx in _users.ToArray())
        {
            if (!fx.Exists() || !fx.IsPlaying() || fx.mFx.Exists() || !_users.Contains(fx)) // a script that heard of an end may have changed much
                continue;
            bool isOver = fx.mDuration < 0f && mDuration >= 0f && fx.GetStartTime() + mDuration <= Clock.Time;
            if (isOver || HasFailed)
                fx.Stop();
            else
                fx.PlayDo();
        }
    }

    private void Hide(GameObject instance)
    {
        _renderers.Clear();
        instance.GetComponentsInChildren(_renderers, includeInactive: true);
        foreach (Renderer renderer in _renderers)
            renderer.Enabled = false;
    }
}
