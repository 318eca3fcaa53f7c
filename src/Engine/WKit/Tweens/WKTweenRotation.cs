namespace Engine.WKit.Tweens;

/// <summary>Turns an object within its parent, the short way round.</summary>
[ForScripts]
public class WKTweenRotation : WKTweener
{
    /// <summary>Euler angles in degrees.</summary>
    public Vector3 from, to;

    /// <summary>What is turned; its own object when nothing else is set.</summary>
    public Transform CachedTransform { get => field ?? Transform; set; }

    public Quaternion value { get => CachedTransform.LocalRotation; set => CachedTransform.LocalRotation = value; }

    /// <summary>Starts a turn from where the object stands. Without duration the end is reached at once.</summary>
    public static WKTweenRotation? Begin(GameObject target, float duration, Quaternion rotation)
        => Begin<WKTweenRotation>(target, duration, rotation);

    /// <inheritdoc cref="Begin(GameObject, float, Quaternion)"/>
    protected static T? Begin<T>(GameObject target, float duration, Quaternion rotation) where T : WKTweenRotation
    {
        if (Begin<T>(target, duration) is not { } tween)
            return null;
        tween.SetStartToCurrentValue();
        tween.to = rotation.ToEuler();
        tween.SkipEmptyRun();
        return tween;
    }

    public override void OnUpdate(float factor, bool isFinished)
        => value = Rotations.Slerp(Rotations.FromEuler(from), Rotations.FromEuler(to), factor);

    public override void SetStartToCurrentValue() => from = value.ToEuler();

    public override void SetEndToCurrentValue() => to = value.ToEuler();
}
