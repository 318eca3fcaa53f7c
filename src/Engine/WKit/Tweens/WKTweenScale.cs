/*
 * Blends an object's local scale linearly; Begin starts from the present scale, and without
 * duration shows the end and disables the tween.
 */
namespace Engine.WKit.Tweens;

[ForScripts]
public sealed class WKTweenScale() : WKTween<Vector3>(Vector3.One)
{
    /// <summary>What is scaled; its own object when nothing else is set.</summary>
    public Transform CachedTransform { get => field ?? Transform; set; }

    /// <summary>
    /// Relative to the parent: 2 under a parent scaled by 3 looks 6 times as large.
    /// </summary>
    public override Vector3 value { get => CachedTransform.LocalScale; set => CachedTransform.LocalScale = value; }

    public static WKTweenScale? Begin(GameObject target, float duration, Vector3 scale)
        => Begin<WKTweenScale>(target, duration, scale);

    public override void OnUpdate(float factor, bool isFinished) => value = Vector3.Lerp(from, to, factor);
}
