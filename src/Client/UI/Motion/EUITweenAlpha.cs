using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Fades a group of interface elements, or a single one.</summary>
[ForScripts]
public sealed class EUITweenAlpha() : WKTween<float>(1f)
{
    private Component? _target;

    /// <summary>1 on an object that can't fade.</summary>
    public override float value
    {
        get => FindTarget() switch { CanvasGroup group => group.Alpha, Graphic graphic => graphic.Color.A, _ => 1f };
        set
        {
            Component? target = FindTarget();
            if (target is CanvasGroup group)
                group.Alpha = value;
            else if (target is Graphic graphic)
                graphic.Color = graphic.Color.WithAlpha(value);
            else
                Log.Error("TweenAlpha need a Image or CanvasGroup Component");
        }
    }

    public float alpha { get => value; set => this.value = value; }

    public static EUITweenAlpha? Begin(GameObject target, float duration, float alpha)
        => Begin<EUITweenAlpha>(target, duration, alpha);

    /// <summary>Starts its own run anew; for events that are set up in files.</summary>
    public void CustomBegin() => Begin<EUITweenAlpha>(GameObject, Duration);

    public override void OnUpdate(float factor, bool isFinished) => value = Scalar.LerpClamped(from, to, factor);

    private Component? FindTarget() => _target = _target.IfExists() ?? (Component?)GetComponent<CanvasGroup>() ?? GetComponent<Graphic>();
}
