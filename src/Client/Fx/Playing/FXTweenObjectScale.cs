using Engine.WKit.Tweens;

namespace Client.Fx.Playing;

/// <summary>Lets a part of an effect grow or shrink.</summary>
public sealed class FXTweenObjectScale : WKTween<Vector3>
{
    /// <summary>What is scaled; its own object when nothing else is set.</summary>
    public Transform cachedTransform { get => field ??= Transform; set; }

    public override Vector3 value { get => cachedTransform.LocalScale; set => cachedTransform.LocalScale = value; }

    /// <summary>Starts from the size as it is now. Without duration the end is reached at once.</summary>
    public static FXTweenObjectScale? Begin(GameObject target, float duration, Vector3 scale)
        => Begin<FXTweenObjectScale>(target, duration, scale);

    /// <remarks>A curve may carry it past the end.</remarks>
    public override void OnUpdate(float factor, bool isFinished) => value = from * (1f - factor) + to * factor;
}
