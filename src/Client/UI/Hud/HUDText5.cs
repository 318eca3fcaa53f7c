/*
 * Shows combat texts that pulse, fade out and stack upwards from the newest. Both Add methods end
 * in Begin, which gets the limit on the count from the text itself. From then on Animate sets
 * opacity and size and decides when a text ends, while Place alone sets positions, since these
 * depend on the newer texts.
 */
namespace Client.UI.Hud;

/// <summary>Combat texts on a canvas that pulse as they come. New ones push the older ones up.</summary>
[ForScripts]
public sealed class HUDText5 : TemplateTexts<HUDText5Entry>
{
    /// <remarks>See <see cref="CombatText"/> for the meaning of each value.</remarks>
    public void Add(
        string text, string? fontName, int fontSize, float duration, float velocityX, float velocityY, bool gravity, string? spriteName, bool crit,
        float positionX, float positionY, float peakScale, float growTime, float shrinkTime, float fadeTime,
        float topR, float topG, float topB, float topA, float bottomR, float bottomG, float bottomB, float bottomA, int maxCount)
        => Add(new()
        {
            Text = text, FontName = fontName, FontSize = fontSize, Duration = duration,
            Velocity = new(velocityX, velocityY), HasGravity = gravity, SpriteName = spriteName, IsCrit = crit, Position = new(positionX, positionY, 0f),
            PeakScale = peakScale, GrowTime = growTime, ShrinkTime = shrinkTime, FadeTime = fadeTime,
            TopColor = new(topR, topG, topB, topA), BottomColor = new(bottomR, bottomG, bottomB, bottomA), MaxCount = maxCount,
        });

    internal void Add(in CombatText text) => Begin(text, text.MaxCount);

    protected override bool Animate(HUDText5Entry text, float now)
    {
        float time = now - text.StartTime, left = text.Content.Duration - time;
        // Opaque until the last FadeTime seconds: with 0.5 and 0.25 seconds left, alpha is 0.5.
        // The check for 0 avoids a division by zero.
        text.CanvasGroup.Alpha = text.Content.FadeTime > 0f ? Scalar.Clamp01(left / text.Content.FadeTime) : 1f;
        text.Rect.LocalScale = new(text.ScaleAt(time));
        return left >= 0f;
    }

    protected override void Place(float now)
    {
        float newest = 0f; // how high the newest text stands
        for (int i = Active.Count - 1, newer = 0; i >= 0; i--, newer++)
        {
            HUDText5Entry text = Active[i];
            Vector3 offset = text.OffsetAt(now - text.StartTime);
            // A text keeps its own flight unless that is lower than its step in the stack. With
            // the newest at 10 and a size of 20, the next stands at 30 or higher, the third at 50
            // or higher. The newest itself never sinks below 0.
            float height = MathF.Max(offset.Y, newest + text.Label.FontSize * newer);
            text.Rect.AnchoredPosition = new(offset.X, height);
            if (newer == 0)
                newest = height;
        }
    }

    private protected override HUDText5Entry MakeText(GameObject copy) => new(copy);
}
