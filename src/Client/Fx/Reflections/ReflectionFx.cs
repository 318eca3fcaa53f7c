using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Fx.Reflections;

/// <summary>Mirrors the buildings in the ground that the player stands on, for all materials that show "_ReflectionTex".</summary>
/// <remarks>Stands on the main camera.</remarks>
[ForScripts]
public sealed class ReflectionFx : ScriptComponent
{
    private Camera? _source, _mirrored;

    /// <summary>Whether the picture is finer; counts at the start.</summary>
    [Saved]
    private bool _highQuality;

    /// <summary>What is mirrored; counts from the start on.</summary>
    public int reflectionMask = Layers.Mask("Building");

    public bool EnableReflection = true;

    /// <summary>What the mirror shows where nothing stands.</summary>
    public Color clearColor = Color.White;

    /// <summary>How far the mirror lies above the player's feet.</summary>
    public float clipPlaneOffset = 0.07f;

    public Shader? replacementShader => field.Exists() ? field : field = Shader.Find("Lumivale/RealtimeReflectionReplacement");

    /// <summary>Whose feet are on the mirror.</summary>
    [Saved]
    public GameObject? HostPlayer { get => field.Exists() ? field : field = GameObject.Find("HostPlayer"); set; }

    /// <summary>Asks for a finer picture; counts before the start only.</summary>
    public void HighQuality() => _highQuality = true;

    /// <summary>Has nothing to do; scripts call it all the same.</summary>
    [ForScripts]
    public override void OnCreate() { }

    public override void OnStart()
    {
        _source = GetComponent<Camera>();
        if (_source is null)
            return;
        float scale = _highQuality ? 0.75f : 0.5f;
        string name = $"{GameObject.Name}Reflection{_source.Name}";
        _mirrored = (GameObject.Find(name) ?? new(name)).GetOrAddComponent<Camera>();
        _mirrored.Enabled = false;
        _mirrored.CullingMask = reflectionMask;
        _mirrored.TargetTexture ??= new(
            Math.Max((int)(_source.PixelWidth * scale), 1), Math.Max((int)(_source.PixelHeight * scale), 1), 24, RenderTextureFormat.RGB565);
    }

    public override void OnLateFrame()
    {
        if (!EnableReflection || !_source.Exists() || !_mirrored.Exists() || HostPlayer is not { } host)
            return;
        _mirrored.DepthTextures = DepthTextures.None;
        _mirrored.Clear = CameraClear.Color;
        _mirrored.BackgroundColor = clearColor;
        new MirrorPlane(host.Transform.Position, Axis.Up, clipPlaneOffset).Aim(_mirrored, _source);
        _mirrored.RenderWithShader(replacementShader, "Reflection");
        Shader.SetGlobalTexture("_ReflectionTex", _mirrored.TargetTexture);
    }

    /// <inheritdoc cref="OnCreate"/>
    [ForScripts]
    public override void OnDisable() { }

    public override void OnDestroy()
    {
        if (!_mirrored.Exists())
            return;
        Shader.SetGlobalTexture("_ReflectionTex", null);
        _mirrored.TargetTexture?.Destroy();
        _mirrored.GameObject.Destroy();
    }
}
