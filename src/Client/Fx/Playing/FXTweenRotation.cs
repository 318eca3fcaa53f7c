using Client.UI.Motion;

namespace Client.Fx.Playing;

/// <summary>Turns a part of an effect.</summary>
public sealed class FXTweenRotation : AngleTween
{
    /// <summary>Starts from the turn as it is now. Without duration the end is reached at once.</summary>
    public static FXTweenRotation? Begin(GameObject target, float duration, Quaternion rotation)
    {
        if (Begin<FXTweenRotation>(target, duration) is not { } tween)
            return null;
        tween.SetStartToCurrentValue();
        tween.to = rotation.ToEuler();
        tween.SkipEmptyRun();
        return tween;
    }
}
