using System.Collections;
using Engine.Rendering;
using Engine.Rendering.Effects;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.PostProcessing.Blurs;

/// <summary>Takes a blurred picture of what the camera sees, for a panel to stand before.</summary>
/// <remarks>The picture is kept, so the camera itself can rest while the panel is open.</remarks>
[ForScripts]
public sealed class ImageEffectUIBlur() : ImageEffect("Lumivale/MobileUIBlur")
{
    private const int Across = 0, Up = 1; // the passes of the shader

    /// <summary>Seconds until a camera that can't see the interface is switched on again.</summary>
    private const float RestoreDelay = 0.1f;

    /// <summary>Whether the next drawing takes a picture.</summary>
    public bool EnableUIBlur;

    private RenderTexture? _picture;
    private Camera? _camera;
    private bool _isAskedFor;

    /// <summary>Gives the last picture, or none, and asks for a new one. Setting none switches the camera on again.</summary>
    public RenderTexture? tempRtLowB
    {
        get
        {
            if (!EnableUIBlur)
                StartRoutine(DelayToInvokeDo(Restore, RestoreDelay));
            EnableUIBlur = _isAskedFor = true;
            return _picture.Exists() ? _picture : null;
        }
        set
        {
            if (value is not null)
                return;
            EnableUIBlur = _isAskedFor = false;
            _camera.IfExists()?.Enabled = true;
        }
    }

    public override bool HasImageEffect => EnableUIBlur;

    /// <summary>Waits some seconds and then does something.</summary>
    public static IEnumerator DelayToInvokeDo(Action action, float seconds) => Wait.Then(seconds, action);

    /// <summary>Says which camera to switch on again when the picture isn't needed any more.</summary>
    public void SetCamera(Camera? camera) => _camera = camera;

    /// <summary>Takes the colours out of the pictures to come, or leaves them in.</summary>
    public void SetGray(bool on) => Material?.SetKeyword("ENABLE_Luminance", on);

    public override void OnCreate() => EnableUIBlur = true;

    /// <summary>Leaves the camera's own picture as it is.</summary>
    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        EnableUIBlur = false;
        if (Material is not { } material)
            return;
        int width = Math.Max(source.Width / 2, 1), height = Math.Max(source.Height / 2, 1);
        if (!_picture.Exists() || (_picture.Width, _picture.Height) != (width, height))
        {
            RenderTexture.ReleaseTemporary(_picture);
            _picture = RenderTexture.GetTemporary(width, height);
        }
        // A quarter of the size blurs twice as far. Both passes stay in it: their samples belong to its texels.
        RenderTexture quarter = RenderTexture.GetTemporary(Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        RenderTexture across = RenderTexture.GetTemporary(quarter.Width, quarter.Height);
        Graphics.Copy(source, _picture);
        Graphics.Copy(_picture, quarter);
        Graphics.Copy(quarter, across, material, Across);
        Graphics.Copy(across, quarter, material, Up);
        Graphics.Copy(quarter, _picture);
        RenderTexture.ReleaseTemporary(across);
        RenderTexture.ReleaseTemporary(quarter);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        RenderTexture.ReleaseTemporary(_picture);
    }

    private void Restore()
    {
        if (_isAskedFor && _camera.Exists() && (_camera.CullingMask >> Layers.UI & 1) == 0)
            _camera.Enabled = true;
    }
}
