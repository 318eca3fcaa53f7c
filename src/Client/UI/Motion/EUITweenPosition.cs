/*
 * Each update blends from and to and writes the result through value, which uses the world
 * position if worldSpace is set, else the anchored position, or the local one without a
 * RectTransform.
 */
using Engine.UI;
using Engine.WKit.Tweens;
using Engine.WKit.Widgets;

namespace Client.UI.Motion;

/// <summary>Moves an interface element by its anchored position, or in the world.</summary>
[ForScripts]
public sealed class EUITweenPosition : WKTween<Vector3>
{
    public bool worldSpace;

    /// <summary>What is moved; its own object when nothing else is set.</summary>
    public RectTransform? cachedTransform { get => field ??= Transform as RectTransform; set; }

    public override Vector3 value
    {
        get => worldSpace ? Moved.Position : cachedTransform?.AnchoredPosition3D ?? Moved.LocalPosition;
        set
        {
            // TryMoveAnchored takes a distance, not a place: shown at x = 20 and sent to 25, the
            // element is moved by 5. Only when it declines is the position written directly.
            if (worldSpace)
                Moved.Position = value;
            else if (WKRect.TryMoveAnchored(Moved, value - this.value))
                return;
            else if (cachedTransform is { } rect)
                rect.AnchoredPosition3D = value;
            else
                Moved.LocalPosition = value;
        }
    }

    public Vector3 position { get => value; set => this.value = value; }

    private Transform Moved => cachedTransform ?? Transform;

    public static EUITweenPosition? Begin(GameObject target, float duration, Vector3 position)
        => Begin<EUITweenPosition>(target, duration, position);

    public static EUITweenPosition? Begin(GameObject target, float duration, Vector3 position, bool worldSpace)
    {
        if (Begin<EUITweenPosition>(target, duration) is not { } tween)
            return null;
        // Set before the run gets its target, because it decides which coordinates value reads and
        // writes, and position is meant in the same ones.
        tween.worldSpace = worldSpace;
        tween.StartTowards(position);
        return tween;
    }

    public void PlayTween(bool forward) => Play(forward);

    public override void OnUpdate(float factor, bool isFinished) => value = Vector3.Lerp(from, to, factor);
}
