using Engine.WKit.Tweens;

namespace Client.Fx.Playing;

/// <summary>Turns a part of an effect, angle by angle, so that it may go the long way round.</summary>
public sealed class FXTweenRotation : WKTweener
{
    /// <summary>Euler angles in degrees.</summary>
    public Vector3 from, to;

    /// <summary>Whether it takes the short way instead.</summary>
    public bool quaternionLerp;

    /// <summary>What is turned; its own object when nothing else is set.</summary>
    public Transform cachedTransform { get => field ??= Transform; set; }

    public Quaternion value { get => cachedTransform.LocalRotation; set => cachedTransform.LocalRotation = value; }

    public Quaternion rotation { get => value; set => this.value = value; }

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

    public override void OnUpdate(float factor, bool isFinished)
    {
        factor = Scalar.Clamp01(factor);
        value = quaternionLerp
            ? Rotations.Slerp(Rotations.FromEuler(from), Rotations.FromEuler(to), factor)
            : Rotations.FromEuler(Vector3.Lerp(from, to, factor));
    }

    public override void SetStartToCurrentValue() => from = value.ToEuler();

    public override void SetEndToCurrentValue() => to = value.ToEuler();
}
