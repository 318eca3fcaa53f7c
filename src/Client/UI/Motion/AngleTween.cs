using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Turns an object within its parent, angle by angle, so that it may go the long way round.</summary>
public abstract class AngleTween : WKTweener
{
    /// <summary>Euler angles in degrees.</summary>
    public Vector3 from, to;

    /// <summary>Whether it takes the short way instead.</summary>
    public bool quaternionLerp;

    /// <summary>What is turned; its own object when nothing else is set.</summary>
    public Transform cachedTransform { get => field ??= Transform; set; }

    public Quaternion value { get => cachedTransform.LocalRotation; set => cachedTransform.LocalRotation = value; }

    public Quaternion rotation { get => value; set => this.value = value; }

    public override void OnUpdate(float factor, bool isFinished)
        => value = quaternionLerp
            ? Rotations.Slerp(Rotations.FromEuler(from), Rotations.FromEuler(to), factor)
            : Rotations.FromEuler(Vector3.Lerp(from, to, Scalar.Clamp01(factor)));

    public override void SetStartToCurrentValue() => from = value.ToEuler();

    public override void SetEndToCurrentValue() => to = value.ToEuler();
}
