using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Fades a group of interface elements, or a single one.</summary>
[ForScripts]
public sealed class EUITweenAlpha : WKTween<float>
{
    private CanvasGroup? _group;
    private Graphic? _graphic; // only where there is no group

    public EUITweenAlpha() => from = to = 1f;

    /// <summary>1 on an object that can't fade.</summary>
    public override float value
    {
        get
        {
            FindTarget();
            return _group.Exists() ? _group.Alpha : _graphic.Exists() ? _graphic.Color.A : 1f;
        }
        set
        {
            FindTarget();
            if (_group.Exists())
                _group.Alpha = value;
            else if (_graphic.Exists())
                _graphic.Color = _graphic.Color.WithAlpha(value);
            else
                Log.Error("TweenAlpha need a Image or CanvasGroup Component");
        }
    }

    public float alpha { get => value; set => this.value = value; }

    public static EUITweenAlpha? Begin(GameObject target, float duration, float alpha)
        => Begin<EUITweenAlpha>(target, duration, alpha);

    /// <summary>Starts its own run anew; for events that are set up in files.</summary>
    public void CustomBegin() => Begin<EUITweenAlpha>(GameObject, Duration);

    public override void OnUpdate(float factor, bool isFinished) => value = Scalar.Lerp(from, to, factor);

    private void FindTarget()
    {
        if (_group.Exists() || _graphic.Exists())
            return;
        _group = GetComponent<CanvasGroup>();
        _graphic = _group is null ? GetComponent<Graphic>() : null;
    }
}
