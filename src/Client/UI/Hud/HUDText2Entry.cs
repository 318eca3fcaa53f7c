using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>A text of a <see cref="HUDText2"/>.</summary>
public sealed class HUDText2Entry(WKLabel label) : FloatingText
{
    internal static readonly AnimationCurve DefaultAlpha = new(new CurveKey(0.5f, 1f), new CurveKey(1f, 0f));
    internal static readonly AnimationCurve DefaultScale = new(new CurveKey(0f, 0.1f), new CurveKey(0.25f, 1f));

    internal readonly WKLabel Label = label;
    internal Vector3 Offset;

    /// <summary>Seconds.</summary>
    internal float Duration;

    /// <summary>Units a second.</summary>
    internal Vector3 Velocity;

    internal bool HasGravity;

    /// <summary>Whether it stands by itself; else it takes part in the column.</summary>
    internal bool IsFree;

    internal AnimationCurve AlphaCurve = DefaultAlpha;
    internal AnimationCurve ScaleCurve = DefaultScale;
    internal HUDTextFinishCallback? Finished;

    internal override bool Exists => Label.Exists();

    internal override void Show(bool isShown) => Label.GameObject.SetActive(isShown);
}
