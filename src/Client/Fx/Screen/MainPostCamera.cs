using System.Reflection;
using Client.PostProcessing;
using Client.PostProcessing.Blurs;
using Client.PostProcessing.Colors;
using Client.PostProcessing.Depth;
using Client.PostProcessing.Grading;
using Client.PostProcessing.Vignettes;
using Client.UI;
using Client.UI.Models;
using Client.UI.Motion;
using Client.UI.ScreenShape;
using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Views;

namespace Client.Fx.Screen;

/// <summary>Switches the image effects of the main camera by what they say themselves, before they run.</summary>
/// <remarks>A second camera draws over the finished picture; it looks from the same place and sees layers of its own.</remarks>
[ForScripts]
public sealed class MainPostCamera : ScriptComponent
{
    /// <summary>For scripts to keep, like the others that nothing is said about.</summary>
    public Shader? postShader;

    /// <summary>What the second camera sees.</summary>
    public int PostCullMask;

    public int CullMask;

    /// <summary>The camera that draws over the picture.</summary>
    public Camera? postCam;

    public Camera? glowCam;

    public ImageEffectRadialBlur? _blur;
    public Vignette? _vignette;
    public ImageEffectBloom? _bloom;
    public ImageEffectUIBlur? _uiblur;
    public ImageGrab? _Grab;

    /// <summary>Added when a scene has none.</summary>
    public ImageEffectWiggleBlur? WiggleBlur;

    public Bloom? _BloomMax;
    public FastVignette? _FastVignette;
    public TonemappingColorGrading? _TonemappingColorGrading;
    public CausticsImageEffect? _OceanCaustics;
    public Behaviour? _BloomOptimized;
    public ImageEffectsHueSaturationValue? _HueSaturationValue;
    public ShadowsMidtonesHighlights? _ShadowsMidtonesHighlights;
    public EasyDof? _EasyDof;

    /// <summary>The blur of the second camera, which <see cref="AddBlurEffect"/> sets up.</summary>
    public VXTweenBlurEffect? blurEffectCom;

    public CameraAdapter? _mainCameraAdapter;
    public bool EnableBossBattleEffect;

    /// <summary>On while it has a table.</summary>
    public TonemappingColorGrading? _BattleColorGrading;

    /// <summary>A grading that a scene brings along; always on.</summary>
    public Behaviour? _ColorGrading;

    public ChromaticAberration? _ChromaticAberration;
    public WaveDistortion? _WaveDistortion;

    private Camera? _camera;

    /// <summary>Whether bright parts of the game's picture glow; figures in panels follow suit.</summary>
    public static bool bloomopend { get => EUIModel2.IsBloomOn; set => EUIModel2.IsBloomOn = value; }

    public override void OnCreate()
    {
        _camera = GetComponent<Camera>();
        if (!WiggleBlur.Exists())
            WiggleBlur = GameObject.AddComponent<ImageEffectWiggleBlur>();
    }

    /// <summary>Gives the second camera a blur like another one, for <see cref="ShowBlurEffect"/>.</summary>
    public void AddBlurEffect(VXTweenBlurEffect tween)
    {
        if (!postCam.Exists())
            return;
        blurEffectCom = postCam.GameObject.GetOrAddComponent<VXTweenBlurEffect>();
        foreach (FieldInfo field in typeof(VXTweenBlurEffect).GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (field.Name != nameof(tween.Finished)) // whoever waits for the other one's end isn't meant
                field.SetValue(blurEffectCom, field.GetValue(tween));
        }
        blurEffectCom.Enabled = false;
        postCam.GetComponent<ImageEffectWiggleBlur>()?.Enabled = false;
    }

    public void ShowBlurEffect() => blurEffectCom.IfExists()?.Enabled = true;

    public override void OnAfterRender()
    {
        FitCamera();
        if (_camera is not { CullingMask: not 0 } camera)
            return;
        Switch(_blur, _blur is { EnableRadialBlur: true } or { imageflag: true });
        Switch(WiggleBlur, WiggleBlur is { EnableWiggleRadialBlur: true });
        Switch(_vignette, _vignette is { EnableVignette: true });
        Switch(_uiblur, _uiblur is { EnableUIBlur: true });
        Switch(_FastVignette, _FastVignette is { Darkness: > 0f });
        Switch(_HueSaturationValue, _HueSaturationValue is { Death: true });
        Switch(_BattleColorGrading, _BattleColorGrading?.m_Lut.texture.Exists() ?? false);
        Switch(_ColorGrading, on: true);
        foreach (Behaviour? unused in (ReadOnlySpan<Behaviour?>)
            [_BloomMax, _TonemappingColorGrading, _EasyDof, _ShadowsMidtonesHighlights, _ChromaticAberration, _WaveDistortion])
            Switch(unused, on: false);
        if (postCam.Exists())
        {
            postCam.CopyFrom(camera);
            (postCam.Depth, postCam.Clear, postCam.CullingMask) = (camera.Depth + 0.1f, CameraClear.Nothing, PostCullMask);
        }
    }

    private static void Switch(Behaviour? effect, bool on) => effect.IfExists()?.Enabled = on;

    private void FitCamera()
    {
        if (!_mainCameraAdapter.Exists())
        {
            _mainCameraAdapter = GameObject.GetOrAddComponent<CameraAdapter>();
            _mainCameraAdapter.bIsMainCamera = true;
        }
        else if (_mainCameraAdapter.NeedUpdateRect)
        {
            _mainCameraAdapter.UpdateRect();
            _mainCameraAdapter.NotchAdpaterInner();
            _mainCameraAdapter.NeedUpdateRect = false;
        }
    }
}
