using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Turns an interface element.</summary>
[ForScripts]
public sealed class EUITweenRotation : AngleTween
{
    /// <summary>Starts the toolkit's own kind of turn, which goes the short way round.</summary>
    public static new WKTweenRotation? Begin(GameObject target, float duration, Quaternion rotation)
        => WKTweenRotation.Begin(target, duration, rotation);
}
