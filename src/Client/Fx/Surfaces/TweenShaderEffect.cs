using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>Lets an actor flash, shine at the rim, take a tint or fade for a while, and then look as before.</summary>
/// <remarks>
/// Several may ask for something at once. The last one is shown; when it ends, the one of the others that ends last.
/// It works on the skins that the actor had when the first one asked.
/// </remarks>
[ForScripts]
public sealed class TweenShaderEffect : ScriptComponent
{
    private static readonly int Hit = Shader.PropertyToId("_Hit");
    private static readonly int FresnelPower = Shader.PropertyToId("_FresnelPower");
    private static readonly int AlphaBias = Shader.PropertyToId("_Alphabias");
    private static readonly int MainColor = Shader.PropertyToId("_MainColor");
    private static readonly int FresnelColor = Shader.PropertyToId("_FresnelColor");

    private readonly Dictionary<int, ShaderTweenRequest> _requests = [];
    private ShaderTweenRenderer[]? _renderers; // null: the actor hasn't been active yet
    private ShaderTweenRequest? _current;
    private bool _isComplete; // the current request's values have been written to the full

    /// <summary>Tints an actor and lights its rim.</summary>
    /// <param name="id">Replaces what was asked for under the same number.</param>
    /// <param name="fadeTime">Seconds until it looks like that.</param>
    /// <param name="holdTime">Seconds that it then stays so.</param>
    /// <param name="hit">0: nothing, 1: the rim in its colour, towards 2: everything in the main colour.</param>
    /// <param name="mainColor">Its alpha fades the actor.</param>
    /// <param name="fresnelPower">The higher, the narrower the rim.</param>
    public static TweenShaderEffect? Begin(
        GameObject? target, int id, float fadeTime, float holdTime, float hit, Color mainColor, float fresnelPower, Color fresnelColor)
    {
        ShaderTweenRequest request = new(id, fadeTime, holdTime);
        SetColors(request, hit, mainColor, fresnelPower, fresnelColor);
        return Begin(target, request);
    }

    /// <summary>Fades an actor.</summary>
    /// <param name="id">Replaces what was asked for under the same number.</param>
    /// <param name="fadeTime">Seconds until it looks like that.</param>
    /// <param name="holdTime">Seconds that it then stays so.</param>
    /// <param name="alphaBias">-1 is gone, 0 as usual.</param>
    public static TweenShaderEffect? Begin(GameObject? target, int id, float fadeTime, float holdTime, float alphaBias)
        => Begin(target, new ShaderTweenRequest(id, fadeTime, holdTime) { Targets = { [AlphaBias] = new(alphaBias) } });

    /// <summary>Lets an actor flash up once; what was shown before then goes on.</summary>
    public static TweenShaderEffect? ChangeHit(GameObject? target, float fadeTime, float hit)
    {
        TweenShaderEffect? effect = Of(target);
        effect?.Play(new(id: 0, fadeTime, holdTime: 0f) { Targets = { [Hit] = new(hit) } });
        return effect;
    }

    /// <summary>Gives an open request other colours.</summary>
    public static void ChangeColorData(GameObject? target, int id, float hit, Color mainColor, float fresnelPower, Color fresnelColor)
    {
        if (Find(target) is not { } effect)
            return;
        if (effect._requests.TryGetValue(id, out ShaderTweenRequest? request))
            SetColors(request, hit, mainColor, fresnelPower, fresnelColor);
        if (effect._current is { } current && current.Id == id)
            effect.Play(current);
    }

    /// <summary>Takes what has been written to the actor's materials in the meantime as its own look, to which it returns.</summary>
    public static void ReSaveAll(GameObject? target)
    {
        foreach (ShaderTweenRenderer renderer in Find(target)?._renderers ?? [])
            renderer.SaveBaseValues();
    }

    /// <summary>Drops an open request.</summary>
    public static void Stop(GameObject? target, int id)
    {
        if (Find(target) is not { Enabled: true } effect)
            return;
        effect._requests.Remove(id);
        if (effect._current?.Id == id)
            effect.AdvanceToNext();
    }

    public override void OnCreate()
        => _renderers = [.. GetComponentsInChildren<SkinnedMeshRenderer>().Where(skin => skin.SharedMaterial.Exists()).Select(skin => new ShaderTweenRenderer(skin))];

    public override void OnFrame()
    {
        if (_current is null)
            Stop();
        else if (Clock.Time >= _current.EndTime)
            AdvanceToNext();
        else if (!_isComplete)
            Show(_current);
    }

    public override void OnDisable() => Stop();

    private static TweenShaderEffect? Find(GameObject? target) => target.Exists() ? target.GetComponent<TweenShaderEffect>() : null;

    private static TweenShaderEffect? Of(GameObject? target) => target.Exists() ? target.GetOrAddComponent<TweenShaderEffect>() : null;

    private static TweenShaderEffect? Begin(GameObject? target, ShaderTweenRequest request)
    {
        TweenShaderEffect? effect = Of(target);
        effect?._requests[request.Id] = request;
        effect?.Play(request);
        return effect;
    }

    private static void SetColors(ShaderTweenRequest request, float hit, Color mainColor, float fresnelPower, Color fresnelColor)
    {
        request.Targets[Hit] = new(hit);
        request.Targets[FresnelPower] = new(fresnelPower);
        request.Targets[MainColor] = mainColor;
        request.Targets[FresnelColor] = fresnelColor;
    }

    private void Play(ShaderTweenRequest request)
    {
        Enabled = true;
        _current = request;
        _isComplete = false;
        foreach (ShaderTweenRenderer renderer in _renderers ?? [])
            renderer.CaptureFrom(request);
        if (Clock.Time >= request.FadeEndTime)
            Show(request);
    }

    private void Show(ShaderTweenRequest request)
    {
        if (_renderers is null)
            return;
        float length = request.FadeEndTime - request.StartTime, passed = Clock.Time - request.StartTime;
        float progress = passed < length ? passed / length : 1f;
        foreach (ShaderTweenRenderer renderer in _renderers)
            renderer.Show(request, progress);
        _isComplete = progress >= 1f;
    }

    private void AdvanceToNext()
    {
        _current = null;
        foreach (ShaderTweenRequest request in _requests.Values)
        {
            if (Clock.Time >= request.EndTime)
                _requests.Remove(request.Id);
            else if (_current is null || request.EndTime > _current.EndTime)
                _current = request;
        }
        if (_current is null)
        {
            Stop();
            return;
        }
        foreach (ShaderTweenRenderer renderer in _renderers ?? [])
            renderer.Reset(_current);
        Play(_current);
    }

    /// <summary>Puts everything back and rests until somebody asks again.</summary>
    private void Stop()
    {
        foreach (ShaderTweenRenderer renderer in _renderers ?? [])
            renderer.Reset();
        _current = null;
        _requests.Clear();
        Enabled = false;
    }
}
