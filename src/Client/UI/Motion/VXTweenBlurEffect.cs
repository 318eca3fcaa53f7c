using Client.PostProcessing.Blurs;
using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Lets the picture of the camera on its object begin to sway and blur, and shows it clearly again at the end.</summary>
/// <remarks><c>from</c> and <c>to</c> are the strength of the blur.</remarks>
[ForScripts]
[Unread("blur")]
public sealed class VXTweenBlurEffect : WKTween<float>
{
    public float fromSpeed;
    public float toSpeed = 4.41f;
    public float fromFrequency;
    public float toFrequency = 15.74f;
    public float fromAmplitude;
    public float toAmplitude = 0.01f;

    private ImageEffectWiggleBlur? _blur;

    public VXTweenBlurEffect() => to = 0.15f;

    /// <summary>The strength of the blur.</summary>
    public override float value { get => Blur?._Strength ?? 0f; set => Blur?._Strength = value; }

    /// <summary>How fast the picture sways.</summary>
    public float value_2 { get => Blur?.WiggleSpeed ?? 0f; set => Blur?.WiggleSpeed = value; }

    /// <summary>How many waves go through the picture.</summary>
    public float value_3 { get => Blur?.WiggleFrequency ?? 0f; set => Blur?.WiggleFrequency = value; }

    /// <summary>How far the picture sways.</summary>
    public float value_4 { get => Blur?.WiggleAmplitude ?? 0f; set => Blur?.WiggleAmplitude = value; }

    private ImageEffectWiggleBlur? Blur => _blur.IfExists();

    /// <summary>Starts a blur. Without duration it is there at once, and stays until somebody switches it off.</summary>
    public static VXTweenBlurEffect? Begin(GameObject target, float duration, float from, float to)
    {
        if (Begin<VXTweenBlurEffect>(target, duration) is not { } tween)
            return null;
        (tween.from, tween.to) = (from, to);
        tween.ShowBlur();
        tween.SkipEmptyRun();
        tween.AddFinished(tween.OnTweenFinish);
        return tween;
    }

    public override void OnEnable()
    {
        ShowBlur();
        ResetToBeginning();
    }

    public override void OnStart() => AddFinished(OnTweenFinish);

    public override void OnUpdate(float factor, bool isFinished)
    {
        value = float.Lerp(from, to, factor);
        value_2 = float.Lerp(fromSpeed, toSpeed, factor);
        value_3 = float.Lerp(fromFrequency, toFrequency, factor);
        value_4 = float.Lerp(fromAmplitude, toAmplitude, factor);
    }

    /// <summary>Shows the picture clearly again.</summary>
    public void OnTweenFinish()
    {
        Blur?.Enabled = false;
        ResetToBeginning();
    }

    private void ShowBlur()
    {
        _blur = _blur.IfExists() ?? GameObject.GetOrAddComponent<ImageEffectWiggleBlur>();
        _blur.Enabled = true;
    }
}
