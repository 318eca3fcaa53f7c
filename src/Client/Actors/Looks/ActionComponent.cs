using Client.Lua;
using Engine.Animation;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Actors.Looks;

/// <summary>Shows the game's actions, such as "@idle", on a model: it knows the clip of each.</summary>
/// <remarks>Letter case doesn't count in the names of actions, but does in those of clips.</remarks>
[ForScripts]
public sealed class ActionComponent : ScriptComponent
{
    /// <summary>Seconds until nothing is left of the dead.</summary>
    private const float DeathTime = 5f;

    private static readonly int DissolveThreshold = Shader.PropertyToId("_DissolveThreshold");

    /// <summary>For scripts, which may note here what the model is.</summary>
    public string res_name = "";

    /// <summary>The movements of the model; of two for one action the first counts.</summary>
    public List<AnimationData> animations = [];

    /// <summary>What poses the model; found or added when there is none.</summary>
    public AnimationController? m_kinetControl;

    private readonly Dictionary<string, string> _clipNames = [];
    private string _action = "", _clipName = "";
    private readonly List<Renderer> _dissolving = [];
    private float _death = -1f; // how much is gone; below 0: nobody is dying

    private AnimationController? Controller => m_kinetControl.IfExists();

    public override void OnCreate()
    {
        SetClips(animations.Where(data => _clipNames.TryAdd(data.Action.ToLowerInvariant(), data.clipName)));
        m_kinetControl!.IsManual = false;
    }

    public override void OnEnable()
    {
        Controller?.AdvanceBy(0f);
        if (_clipName != "")
            Controller?.Replay(_clipName, _action);
    }

    /// <summary>Tells the controller all movements anew, after they have changed. The names of the actions stay as they were.</summary>
    public void setupKinet() => SetClips(animations);

    public void PlayAnimation(string? actionName)
    {
        if (FindClip(actionName))
            Controller?.Play(_clipName, _action);
    }

    /// <summary>Plays an action with a cross-fade and tells when it has ended.</summary>
    /// <param name="actionName">Which one. Of an unknown one nobody hears.</param>
    /// <param name="blend">Seconds of the cross-fade at the clip's normal speed; 0: none; -1: the usual ones.</param>
    /// <param name="start">Where in the clip to start, from 0 to 1.</param>
    /// <param name="ended">Called once, without arguments, unless another action comes first or this one never ends.</param>
    /// <param name="layerWeight">How much the clip of <see cref="SetBottomLayerClip"/> counts for the legs.</param>
    public void PlayAnimationWithBlend(string? actionName, float blend, float start, LuaFunctionRef? ended, float layerWeight)
    {
        Action? callback = ended is null ? null : () => ended.CallOnce();
        if (!FindClip(actionName) || Controller?.Play(_clipName, blend, start, callback, layerWeight, ended is null ? null : ended.Release, _action) != true)
            ended?.Release();
    }

    /// <summary>Plays an action from its start.</summary>
    /// <param name="ended">Called at its end, unless another action comes first.</param>
    /// <returns>False for an unknown one: then nothing happens.</returns>
    [NotForScripts]
    public bool PlayOnce(string actionName, Action ended)
        => FindClip(actionName) && Controller?.Play(_clipName, blend: 0f, start: 0f, ended, action: _action) == true;

    public void PlayAnimationByClipName(string clipName)
    {
        _clipName = GetAnimationData(clipName)?.clipName ?? "";
        if (_clipName == "")
            return;
        _action = clipName.ToLowerInvariant();
        Controller?.Play(_clipName);
    }

    /// <summary>Keeps an action ready for the legs; the next one with a layer weight shows it.</summary>
    public void SetBottomLayerClip(string? actionName)
    {
        if (GetAnimationData(GetAnimationNameByActionName(actionName)) is { } data)
            Controller?.SetBottomLayerClip(data);
    }

    /// <summary>Goes back to the first movement of the model.</summary>
    public void StopAnimation()
    {
        _action = "";
        Controller?.Stop();
    }

    /// <summary>The action that plays, or played last, in lower case; none after a stop.</summary>
    public string GetCurrActionName() => _action;

    /// <summary>The clip that was asked for last.</summary>
    public string GetCurrAniName() => _clipName;

    /// <summary>The clip of an action; none for an unknown one.</summary>
    public string GetAnimationNameByActionName(string? actionName)
        => _clipNames.GetValueOrDefault((actionName ?? "").ToLowerInvariant(), "");

    public AnimationData? GetAnimationData(string clipName) => animations.Find(data => data.clipName == clipName);

    /// <summary>The seconds that an action lasts; -1 when it has no clip.</summary>
    public float GetAnimationTimeLength(string? actionName)
    {
        string clipName = GetAnimationNameByActionName(actionName);
        if (clipName == "")
            return -1f;
        if (GetAnimationData(clipName)?.clip is { } clip && clip.Exists())
            return clip.Length;
        Log.Warning("invalid Animation =" + clipName);
        return -1f;
    }

    /// <summary>The names of all actions that contain a text, as they were written.</summary>
    public List<string> GetAllAnimationNames(string filter)
        => [.. animations.Select(data => data.Action).Where(action => action.Contains(filter, StringComparison.Ordinal))];

    public void SetSpeed(float speed) => Controller?.Speed = speed;

    public float GetSpeed() => Controller?.Speed ?? 1f;

    /// <summary>Shows a moment of the current clip: 0 is its start, 1 its end.</summary>
    public void SetCurrentClipPosition(float position) => Controller?.NormalizedPosition = position;

    public float GetCurrentClipPosition() => Controller?.NormalizedPosition ?? 0f;

    public void RemoveAnimation(string clipName) => Controller?.RemoveClip(clipName);

    /// <summary>The dead dissolve: all that draws them and can do so.</summary>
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

    /// <summary>Notes the clip of an action as the current one; false when there is none.</summary>
    private bool FindClip(string? actionName)
    {
        _clipName = GetAnimationNameByActionName(actionName);
        if (_clipName == "")
            return false;
        _action = actionName!.ToLowerInvariant();
        return true;
    }

    private void SetClips(IEnumerable<AnimationData> clips)
    {
        m_kinetControl = m_kinetControl.IfExists() ?? GameObject.GetOrAddComponent<AnimationController>();
        m_kinetControl.ClearClips();
        foreach (AnimationData data in clips)
            m_kinetControl.AddClip(data);
        if (m_kinetControl.Clips is [var first, ..])
            m_kinetControl.SetDefaultClip(first);
    }
}
