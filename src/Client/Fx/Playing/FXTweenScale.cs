using Engine.Rendering.Renderers;
using Engine.WKit.Tweens;

namespace Client.Fx.Playing;

/// <summary>Lets a mark on the ground grow or shrink: half the height that the projector at or below its object covers.</summary>
[ForScripts]
public sealed class FXTweenScale() : WKTween<float>(1f)
{
    public Transform cachedTransform { get => field ??= Transform; set; }

    /// <summary>The projector that is sized: the first one at or below the object when nothing else is set.</summary>
    public Projector? CachedProjector
    {
        get => field.Exists() ? field : field = GetComponentInChildren<Projector>(includeInactive: true);
        set;
    }

    /// <summary>0 without a projector.</summary>
    public override float value { get => CachedProjector?.OrthographicSize ?? 0f; set => CachedProjector?.OrthographicSize = value; }

    public float scale { get => value; set => this.value = value; }

    /// <summary>Starts from the size as it is now. Without duration the end is reached at once.</summary>
    public static FXTweenScale? Begin(GameObject target, float duration, float scale) => Begin<FXTweenScale>(target, duration, scale);

    public override void OnUpdate(float factor, bool isFinished) => value = float.Lerp(from, to, factor);
}
