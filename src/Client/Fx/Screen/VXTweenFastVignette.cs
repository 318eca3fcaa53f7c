using Client.PostProcessing.Vignettes;
using Engine.Tweens;
using Engine.WKit.Tweens;

namespace Client.Fx.Screen;

/// <summary>Lets the edges of the screen pulse red, as a warning.</summary>
[ForScripts]
[Unread("vignette")]
public sealed class VXTweenFastVignette : WKTweener
{
    public float sharpness = 4f;
    public float fromDarkness = 10f;
    public float toDarkness = 20f;

    private FastVignette? _vignette;

    /// <summary>Starts the warning on a camera's object, until <see cref="Stop"/>. Begun once more, the edges only redden and stay so.</summary>
    public static VXTweenFastVignette? Begin(GameObject target) => Begin<VXTweenFastVignette>(target, duration: 1f);

    public void Stop()
    {
        Enabled = false;
        Show(0f);
    }

    public override void OnStart()
    {
        _vignette = GetComponent<FastVignette>();
        _vignette?.Color = Color.Red;
        _vignette?.Sharpness = sharpness;
        Method = Ease.InOutCycloid;
        Style = WKTweenStyle.PingPong;
    }

    public override void OnUpdate(float factor, bool isFinished) => Show(float.Lerp(fromDarkness, toDarkness, factor));

    public override void SetStartToCurrentValue() => fromDarkness = _vignette?.Darkness ?? 0f;

    public override void SetEndToCurrentValue() => toDarkness = _vignette?.Darkness ?? 0f;

    private void Show(float darkness) => _vignette.IfExists()?.Darkness = darkness;
}
