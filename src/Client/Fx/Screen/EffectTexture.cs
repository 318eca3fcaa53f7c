using Engine.Rendering;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Fx.Screen;

/// <summary>Lets the camera on its object draw into a texture, for effects and panels to show.</summary>
[ForScripts]
public sealed class EffectTexture : ScriptComponent
{
    private const int LongestSide = 1024;

    /// <summary>In pixels.</summary>
    public int width = 512;

    /// <summary>In pixels.</summary>
    public int height = 512;

    public bool supportDepthBuffer;

    private readonly RenderTextureFormat _format
        = Graphics.Device.Supports(RenderTextureFormat.RGB565) ? RenderTextureFormat.RGB565 : RenderTextureFormat.ARGB32;

    private RenderTexture? _texture;
    private Camera? _camera;

    /// <summary>The texture. Scripts may set it, which changes nothing.</summary>
    public RenderTexture? tempA { get => _texture; set { } }

    /// <summary>Takes a texture of the wanted size, in place of the one before.</summary>
    public void CreateTexture()
    {
        width = Math.Clamp(width, 1, LongestSide);
        height = Math.Clamp(height, 1, LongestSide);
        _camera = GetComponent<Camera>();
        if (_camera is null)
            return;
        RenderTexture.ReleaseTemporary(_texture);
        _texture = RenderTexture.GetTemporary(width, height, supportDepthBuffer ? 1 : 0, _format);
        _camera.TargetTexture = _texture;
    }

    public override void OnDestroy()
    {
        _camera.IfExists()?.TargetTexture = null;
        RenderTexture.ReleaseTemporary(_texture);
        _texture = null;
    }
}
