using Engine.UI.Fonts;
using Engine.WKit;
using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>Short texts of the toolkit that grow, stay a moment and rise. Numbers that follow each other quickly are added up.</summary>
[ForScripts]
public sealed class HUDText : RisingTexts<HUDTextEntry>
{
    /// <summary>Seconds in which a number joins the one before it.</summary>
    private const float MergeTime = 1f;

    /// <summary>The curve of the heights is in tens of units.</summary>
    private const float OffsetScale = 10f;

    /// <summary>Either kind of font, as older content has it; it moves to one of the fields below.</summary>
    public WKFont? font;

    public WKFont? bitmapFont;

    /// <summary>Preferred over <see cref="bitmapFont"/>.</summary>
    public Font? trueTypeFont;

    public int fontSize = 20;
    public FontStyle fontStyle;
    public bool applyGradient;
    public Color gradientTop = Color.White;
    public Color gradienBottom = new(0.7f, 0.7f, 0.7f);
    public LabelEffect effect;
    public Color effectColor = Color.Black;

    /// <summary>The font of the labels: a <see cref="Font"/> or a <see cref="WKFont"/>. Anything else that is set changes nothing.</summary>
    public EngineObject? ambigiousFont
    {
        get => trueTypeFont.Exists() ? trueTypeFont : bitmapFont.Exists() ? bitmapFont : font.IfExists();
        set
        {
            if (!value.Exists() || value is not (Font or WKFont))
                return;
            (trueTypeFont, bitmapFont, font) = (value as Font, value as WKFont, null);
        }
    }

    /// <summary>Shows a number, whole and with its sign, or the text of anything else. Zero shows nothing.</summary>
    /// <param name="stayDuration">Seconds before it rises.</param>
    public void Add(object value, Color color, float stayDuration)
    {
        if (!Enabled)
            return;
        float? number = value switch { float real => real, int whole => whole, double real => (float)real, _ => null }; // scripts have doubles
        if (number == 0f || (number is { } change && TryMerge(change)))
            return;
        HUDTextEntry entry = Create();
        entry.NumericValue = number ?? 0f;
        entry.Label.Color = color.WithAlpha(0f);
        entry.Label.Text = number is { } shown ? Write(shown) : value.ToString() ?? "";
        Begin(entry, stayDuration);
    }

    public override void OnEnable()
    {
        if (font.Exists() && font.IsDynamic)
            (trueTypeFont, fontStyle) = (font.DynamicFont, font.DynamicStyle);
        else if (!bitmapFont.Exists())
            bitmapFont = font;
        font = null;
        base.OnEnable();
    }

    protected override void Place(float now)
    {
        float height = 0f; // no text stands below one that came after it
        for (int i = Active.Count - 1; i >= 0; i--)
        {
            height = MathF.Max(height, Active[i].Offset * OffsetScale);
            Active[i].Label.Transform.LocalPosition = new(0f, height, 0f);
        }
    }

    private static string Write(float number)
    {
        string text = ((int)MathF.Round(number)).ToString();
        return number > 0f ? "+" + text : text;
    }

    private bool TryMerge(float change)
    {
        for (int i = Active.Count - 1; i >= 0; i--)
        {
            HUDTextEntry entry = Active[i];
            if (entry.StartTime + MergeTime < Now || entry.NumericValue * change <= 0f || !entry.Exists)
                continue;
            entry.NumericValue += change;
            entry.Label.Text = Write(entry.NumericValue);
            return true;
        }
        return false;
    }

    private HUDTextEntry Create()
    {
        if (TakeFree() is { } entry)
        {
            entry.Label.Depth = WKTools.NextDepth(GameObject);
            entry.Show(true);
            return entry;
        }
        WKLabel label = AddLabel();
        (label.Font, label.FontSize, label.FontStyle) = (ambigiousFont, fontSize, fontStyle);
        (label.ApplyGradient, label.GradientTop, label.GradientBottom) = (applyGradient, gradientTop, gradienBottom);
        (label.EffectStyle, label.EffectColor) = (effect, effectColor);
        return new(label);
    }
}
