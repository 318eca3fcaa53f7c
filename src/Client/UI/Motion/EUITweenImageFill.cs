using Engine.UI.Elements;
using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Fills an image more or less.</summary>
[ForScripts]
public sealed class EUITweenImageFill()
    : WKNumberTween<Image>(0f, static target => target.FillAmount, static (target, amount) => target.FillAmount = amount)
{
    /// <summary>Unlike other tweens this one takes at least a frame, also without duration.</summary>
    public static EUITweenImageFill? Begin(GameObject target, float duration, float from, float to)
    {
        if (Begin<EUITweenImageFill>(target, duration) is not { } tween)
            return null;
        tween.from = from;
        tween.to = to;
        return tween;
    }

    public override void OnUpdate(float factor, bool isFinished) => value = Scalar.LerpClamped(from, to, factor);
}
