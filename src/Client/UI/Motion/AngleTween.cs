using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Turns an object within its parent, angle by angle, so that it may go the long way round.</summary>
public abstract class AngleTween : WKTweenRotation
{
    /// <summary>Whether it takes the short way instead.</summary>
    public bool quaternionLerp;

    public Transform cachedTransform { get => CachedTransform; set => CachedTransform = value; }

    public Quaternion rotation { get => value; set => this.value = value; }

    public override void OnUpdate(float factor, bool isFinished)
    {
        if (quaternionLerp)
            base.OnUpdate(factor, isFinished);
        else
            value = Rotations.FromEuler(Vector3.Lerp(from, to, Scalar.Clamp01(factor)));
    }
}
