namespace Client.UI.Hud;

/// <summary>Combat texts on a canvas: each flies away from its place and fades. There are five at most.</summary>
[ForScripts]
public sealed class HUDText4 : TemplateTexts<HUDText4Entry>
{
    private const int MaxCount = 5;

    /// <summary>Over the share of a text's duration.</summary>
    private static readonly AnimationCurve AlphaCurve = new(new CurveKey(0.3f, 1f), new CurveKey(0.31f, 1f), new CurveKey(0.7f, 0f));

    /// <param name="duration">Seconds.</param>
    /// <param name="velocity">Units a second.</param>
    /// <param name="gravity">Whether it falls back.</param>
    /// <param name="spriteName">The picture beside it; for a critical hit the one that says so.</param>
    public void Add(
        string text, string? fontName, int fontSize, float duration, Vector3 velocity, bool gravity, string? spriteName, bool crit, Vector3 position,
        float topR, float topG, float topB, float topA, float bottomR, float bottomG, float bottomB, float bottomA)
        => Begin(
            new()
            {
                Text = text, FontName = fontName, FontSize = fontSize, Duration = duration,
                Velocity = velocity.AsVector2(), HasGravity = gravity, SpriteName = spriteName, IsCrit = crit, Position = position,
                TopColor = new(topR, topG, topB, topA), BottomColor = new(bottomR, bottomG, bottomB, bottomA),
            },
            MaxCount);

    protected override bool Animate(HUDText4Entry text, float now)
    {
        float time = now - text.StartTime;
        text.GroupTransform.LocalPosition = text.OffsetAt(time);
        text.CanvasGroup.Alpha = AlphaCurve.Evaluate(time / text.Content.Duration);
        return time <= text.Content.Duration;
    }

    private protected override HUDText4Entry MakeText(GameObject copy) => new(copy);
}
