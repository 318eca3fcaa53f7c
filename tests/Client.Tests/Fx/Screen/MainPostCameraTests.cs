using Client.Fx.Screen;
using Client.UI.Motion;
using Client.PostProcessing.Blurs;
using Client.PostProcessing.Colors;
using Client.PostProcessing.Grading;
using Client.PostProcessing.Vignettes;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Tests.Fx.Screen;

public sealed class MainPostCameraTests : IDisposable
{
    private readonly World _world = new();
    private readonly MainPostCamera _post;
    private readonly Camera _camera;

    public MainPostCameraTests()
    {
        _camera = new GameObject("Main Camera").AddComponent<Camera>();
        _post = _camera.GameObject.AddComponent<MainPostCamera>();
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EffectsShowWhileTheySaySo()
    {
        _post._blur = Add<ImageEffectRadialBlur>();
        _post._vignette = Add<Vignette>();
        _post._HueSaturationValue = Add<ImageEffectsHueSaturationValue>();
        _post._ShadowsMidtonesHighlights = Add<ShadowsMidtonesHighlights>();
        _post._BattleColorGrading = Add<TonemappingColorGrading>();
        _world.RunFrame(0.02f);
        Assert.Equal("", Shown());

        _post._blur.imageflag = true;
        _post._vignette.EnableVignette = true;
        _post._HueSaturationValue.Death = true;
        _post._BattleColorGrading.SetLUTTexture(new Texture2D(256, 16));
        _post.WiggleBlur!.Enabled = true;
        _world.RunFrame(0.02f);
        Assert.Equal("ImageEffectWiggleBlur ImageEffectRadialBlur Vignette ImageEffectsHueSaturationValue TonemappingColorGrading", Shown());

        _post.WiggleBlur.EnableWiggleRadialBlur = _post._blur.imageflag = _post._vignette.EnableVignette = _post._HueSaturationValue.Death = false;
        _post._BattleColorGrading.SetLUTTexture(null);
        _world.RunFrame(0.02f);
        Assert.Equal("", Shown());
    }

    [Fact]
    public void SecondCameraDrawsItsLayersOverThePictureAndBlursIt()
    {
        Camera second = _post.postCam = new GameObject("post").AddComponent<Camera>();
        _post.PostCullMask = 8;
        _camera.Transform.Position = new(1f, 2f, 3f);
        _camera.FieldOfView = 33f;
        VXTweenBlurEffect other = new GameObject("other").AddComponent<VXTweenBlurEffect>();
        (other.toFrequency, other.Duration) = (7f, 0.1f);
        _post.AddBlurEffect(other);
        (_camera.Viewport, _camera.AllowsHdr) = (new(0f, 0.1f, 1f, 0.8f), true);
        Add<FastVignette>().Darkness = 1f; // with that, it draws into a picture of its own first
        _world.RunFrame(0.02f);
        Assert.Equal((null, _camera.Viewport), (second.TargetTexture, second.Viewport));
        Assert.Equal((new Vector3(1f, 2f, 3f), 33f, 0.1f, 8, CameraClear.Nothing),
            (second.Transform.Position, second.FieldOfView, second.Depth, second.CullingMask, second.Clear));
        ImageEffectWiggleBlur blur = second.GetComponent<ImageEffectWiggleBlur>()!;
        Assert.False(blur.Enabled);

        _post.ShowBlurEffect();
        for (int i = 0; i < 6; i++) // the first of them begins
            _world.RunFrame(0.0195f);
        Assert.Equal((true, true), (blur.HasImageEffect, blur.WiggleFrequency is > 6f and < 7f));
        _world.RunFrame(0.02f);
        Assert.Equal((false, false), (blur.Enabled, _post.blurEffectCom!.Enabled));
    }

    private T Add<T>() where T : Component => _camera.GameObject.AddComponent<T>();

    private string Shown() => string.Join(' ', _camera.GameObject.GetComponents<ScriptComponent>()
        .Where(one => one is { Enabled: true } and Engine.Rendering.Effects.ImageEffect).Select(one => one.GetType().Name));
}
