using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Turns an interface element within its parent.</summary>
public sealed class EUITweenRotation : WKTweener
{
    /// <summary>Euler angles in degrees.</summary>
    public Vector3 from, to;

    /// <summary>Whether it goes the short way round instead of through all the angles between.</summary>
    public bool quaternionLerp;

    /// <summary>What is turned; its own object when nothing else is set.</summary>
    public Transform cachedTransform { get => field ??= Transform; set; }

    public Quaternion value { get => cachedTransform.LocalRotation; set => cachedTransform.LocalRotation = value; }

    public Quaternion rotation { get => value; set => this.value = value; }

    /// <summary>Starts the toolkit's own kind of turn, which goes the short way round.</summary>
    public static WKTweenRotation? Begin(GameObject target, float duration, Quaternion rotation)
        => WKTweenRotation.Begin(target, duration, rotation);

    public override void OnUpdate(float factor, bool isFinished)
        => value = quaternionLerp
            ? Rotations.Slerp(Rotations.FromEuler(from), Rotations.FromEuler(to), factor)
            : Rotations.FromEuler(Vector3.Lerp(from, to, Scalar.Clamp01(factor)));

    public override void SetStartToCurrentValue() => from = value.ToEuler();

    public override void SetEndToCurrentValue() => to = value.ToEuler();
}
