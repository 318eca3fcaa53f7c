using Engine.WKit.Widgets;

namespace Engine.WKit.Tweens;

/// <summary>Moves an object within its parent or in the world.</summary>
[ForScripts]
public sealed class WKTweenPosition : WKTween<Vector3>
{
    public bool WorldSpace;

    /// <summary>What is moved; its own object when nothing else is set.</summary>
    public Transform CachedTransform { get => field ?? Transform; set; }

    public override Vector3 value
    {
        get => WorldSpace ? CachedTransform.Position : CachedTransform.LocalPosition;
        set
        {
            if (WorldSpace)
                CachedTransform.Position = value;
            else if (!WKRect.TryMoveAnchored(CachedTransform, value - CachedTransform.LocalPosition))
                CachedTransform.LocalPosition = value;
        }
    }

    public static WKTweenPosition? Begin(GameObject target, float duration, Vector3 position)
        => Begin<WKTweenPosition>(target, duration, position);

    public override void OnUpdate(float factor, bool isFinished) => value = Vector3.Lerp(from, to, factor);
}
