using Engine.Device;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Elements;

namespace Client.UI.Models;

/// <summary>The texture that a view may draw on, and the element that shows it.</summary>
public sealed partial class EUIModel2
{
    private static readonly PerWorld<int> Samples = new(static () => 1), TextureSwitch = new();

    private RenderTexture? _texture;
    private RawImage? _picture;

    [Saved]
    private bool _useRendererTexture = false;

    /// <summary>Samples a pixel of the textures, for smooth edges.</summary>
    public static int antiAliasing { get => Samples.Value; set => Samples.Value = value; }

    /// <summary>Whether views draw on textures: 1 all, -1 those that want to, else none.</summary>
    public static int renderTextureSwitch { get => TextureSwitch.Value; set => TextureSwitch.Value = value; }

    public bool useRendererTexture => renderTextureSwitch == -1 ? _useRendererTexture : renderTextureSwitch == 1;

    /// <summary>In pixels.</summary>
    [Saved]
    public Vector2 rendererTextureMaxSize { get; private set; } = new(1280f, 720f);

    private void ShowPicture(Camera camera)
    {
        if (!useRendererTexture)
        {
            ReleasePicture();
            return;
        }
        Vector2 size = AreaOnScreen().Size * new Vector2(Screen.Width, Screen.Height);
        Vector2 fit = rendererTextureMaxSize / Vector2.Max(size, Vector2.One);
        size *= MathF.Min(1f, MathF.Min(fit.X, fit.Y));
        (int width, int height) = (Math.Max((int)MathF.Round(size.X), 1), Math.Max((int)MathF.Round(size.Y), 1));
        int samples = Math.Clamp(antiAliasing, 1, 8);
        if (!_texture.Exists() || (_texture.Width, _texture.Height, _texture.Samples) != (width, height, samples))
        {
            RenderTexture.ReleaseTemporary(_texture);
            _texture = RenderTexture.GetTemporary(width, height, 24, samples: samples);
        }
        camera.TargetTexture = _texture;
        camera.Clear = CameraClear.Color;
        camera.BackgroundColor = Color.Clear;
        _picture = _picture.IfExists() ?? MakePicture();
        _picture.Texture = _texture;
        _picture.Enabled = true;
    }

    private void ReleasePicture()
    {
        if (_texture is null)
            return;
        RenderTexture.ReleaseTemporary(_texture);
        _texture = null;
        if (_picture.Exists())
            (_picture.Texture, _picture.Enabled) = (null, false);
        if (modelCamera is { } camera)
            (camera.TargetTexture, camera.Clear) = (null, CameraClear.Depth);
    }

    private RawImage MakePicture()
    {
        RawImage made = new GameObject("model_picture") { Layer = GameObject.Layer, IsTransient = true }.AddComponent<RawImage>();
        made.Material = BuiltInMaterials.CameraPicture;
        made.RaycastTarget = false;
        RectTransform rect = made.RectTransform;
        rect.SetParent(Transform, keepWorldPlacement: false);
        rect.SetAsFirstSibling();
        (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        return made;
    }
}
