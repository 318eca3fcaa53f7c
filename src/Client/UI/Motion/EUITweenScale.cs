using Engine.WKit.Layouts;
using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Scales an interface element.</summary>
[ForScripts]
public sealed class EUITweenScale() : WKTween<Vector3>(Vector3.One)
{
    /// <summary>Has the nearest layout above make room after each change.</summary>
    public bool updateTable;

    private UILayout? _layout;

    /// <summary>What is scaled; its own object when nothing else is set.</summary>
    public Transform cachedTransform { get => field ??= Transform; set; }

    public override Vector3 value { get => cachedTransform.LocalScale; set => cachedTransform.LocalScale = value; }

    public Vector3 scale { get => value; set => this.value = value; }

    public static EUITweenScale? Begin(GameObject target, float duration, Vector3 scale)
        => Begin<EUITweenScale>(target, duration, scale);

    /// <summary>Starts its own run anew; for events that are set up in files.</summary>
    public void CustomBegin() => Begin<EUITweenScale>(GameObject, Duration);

    public override void OnUpdate(float factor, bool isFinished)
    {
        value = Vector3.Lerp(from, to, factor);
        if (!updateTable)
            return;
        _layout = _layout.IfExists() ?? GetComponentInParent<UILayout>();
        if (_layout is null)
            updateTable = false;
        else
            _layout.repositionNow = true;
    }
}
