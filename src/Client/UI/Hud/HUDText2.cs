using Engine.Assets;
using Engine.WKit;
using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>Texts of the toolkit that each move, fade and grow in their own way; those without a place of their own stand in a column.</summary>
public sealed partial class HUDText2 : FloatingTexts<HUDText2Entry>
{
    /// <summary>Units that a text with gravity has fallen after a second.</summary>
    private const float Fall = 100f;

    private const float LineHeight = 1.5f;

    /// <summary>Shows a text in a font of <see cref="CreateWKitFont"/>; without that one the label keeps the font it had.</summary>
    /// <param name="duration">Seconds.</param>
    /// <param name="velocity">Units a second.</param>
    /// <param name="placeAtOffset">Whether it stands by itself; else it takes part in the column.</param>
    public void Add(string text, string? fontName, int fontSize, float duration, Vector3 velocity, bool gravity, bool placeAtOffset)
    {
        if (!Enabled)
            return;
        HUDText2Entry entry = Create();
        entry.Label.Font = HudAssets.Find(Fonts.Value, fontName) ?? entry.Label.Font;
        Begin(entry, text, fontSize, duration, velocity, gravity, placeAtOffset);
    }

    /// <summary>Shows a text in a font that is a picture of an atlas and a description of its characters.</summary>
    /// <param name="alphaCurve">Over seconds; none keeps the one of the label's last text.</param>
    /// <param name="scaleCurve">Likewise.</param>
    public void Add(
        string text, WKAtlas atlas, string spriteName, FileAsset? fontData, int fontSize, bool gravity, bool placeAtOffset, float duration,
        Vector3 velocity, AnimationCurve? alphaCurve = null, AnimationCurve? scaleCurve = null, HUDTextFinishCallback? finishCallback = null)
    {
        if (!Enabled)
            return;
        HUDText2Entry entry = Create();
        WKFont font = entry.Label.GameObject.GetOrAddComponent<WKFont>();
        if (font.Atlas != atlas || font.SpriteName != spriteName)
        {
            (font.Atlas, font.SpriteName) = (atlas, spriteName);
            ImportFontData(font.BitmapFont, fontData.Exists() ? fontData.Bytes : null);
            font.MarkChanged();
        }
        entry.Label.Font = font;
        entry.AlphaCurve = alphaCurve ?? entry.AlphaCurve;
        entry.ScaleCurve = scaleCurve ?? entry.ScaleCurve;
        entry.Finished = finishCallback;
        Begin(entry, text, fontSize, duration, velocity, gravity, placeAtOffset);
    }

    protected override bool Animate(HUDText2Entry text, float now)
    {
        float time = now - text.StartTime;
        text.Offset = new(text.Velocity.X * time, text.Velocity.Y * time - (text.HasGravity ? Fall * time * time : 0f), 0f);
        text.Label.Alpha = text.AlphaCurve.Evaluate(time);
        text.Label.Transform.LocalScale = new(MathF.Max(text.ScaleCurve.Evaluate(time), SmallestScale));
        return time <= text.Duration;
    }

    protected override void End(HUDText2Entry text)
    {
        Vector3 position = text.Label.Transform.LocalPosition;
        base.End(text); // first, since whoever hears of it may add or clear texts
        text.Finished?.Invoke(position);
    }

    protected override void Place(float now)
    {
        float height = 0f;
        for (int i = Active.Count - 1; i >= 0; i--)
        {
            HUDText2Entry entry = Active[i];
            entry.Label.Transform.LocalPosition = entry.Offset + new Vector3(0f, entry.IsFree ? 0f : height, 0f);
            if (!entry.IsFree)
                height += MathF.Round(entry.Label.FontSize * LineHeight);
        }
    }

    private static void Begin(HUDText2Entry entry, string text, int fontSize, float duration, Vector3 velocity, bool gravity, bool placeAtOffset)
    {
        (entry.Duration, entry.Velocity, entry.HasGravity, entry.IsFree) = (duration, velocity, gravity, placeAtOffset);
        (entry.Label.Text, entry.Label.FontSize, entry.Label.Color) = (text, fontSize, Color.White.WithAlpha(0f));
    }

    private HUDText2Entry Create()
    {
        HUDText2Entry? entry = TakeFree();
        if (entry is not null)
        {
            entry.Label.Depth = WKTools.NextDepth(GameObject);
            entry.Show(true);
        }
        else
            entry = new(AddLabel());
        (entry.StartTime, entry.Finished) = (Now, null);
        Active.Add(entry);
        return entry;
    }
}
