using Client.UI.Motion;

namespace Client.Fx.Playing;

/// <summary>Turns a part of an effect.</summary>
public sealed class FXTweenRotation : AngleTween
{
    /// <summary>Starts from the turn as it is now. Without duration the end is reached at once.</summary>
    public static new FXTweenRotation? Begin(GameObject target, float duration, Quaternion rotation)
        => Begin<FXTweenRotation>(target, duration, rotation);
}
