using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI.Elements;
using Engine.UI.Fonts;
using Engine.UI.Layout;
using Engine.WKit.Panels;

namespace Engine.WKit.Widgets;

/// <summary>Shows a text.</summary>
[ForScripts]
public class WKLabel : WKWidget, IListed<WKLabel>
{
    /// <summary>How far an effect reaches: the size of the letters divided by this.</summary>
    private const float EffectShare = 16f;

    private readonly TextGenerator _generator = new(0);
    private readonly List<(int Start, Color32? Color)> _colors = [];
    private string? _shownText; // without the codes; none when it has to be read anew
    private EngineObject? _font;

    static WKLabel()
    {
        UI.Fonts.Font.TextureRebuilt += NoteFontChange;
        UI.Fonts.Font.CharactersFound += characters =>
        {
            foreach (WKLabel label in World.Active<WKLabel>())
            {
                if (label.ShownText.AsSpan().ContainsAny(characters))
                    label.MarkChanged();
            }
        };
    }

    public WKLabel() => Shape.StandsOnWholePixels = true;

    [Saved]
    public string Text
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value ?? ""))
                return;
            _shownText = null;
            MarkChanged();
        }
    } = "";

    /// <summary>A <see cref="UI.Fonts.Font"/> or a <see cref="WKFont"/>; none shows nothing.</summary>
    /// <exception cref="ArgumentException">It is something else.</exception>
    [Saved]
    public EngineObject? Font
    {
        get => _font.IfExists();
        set
        {
            EngineObject? font = value is GameObject template ? template.GetComponent<WKFont>() : value;
            if (font is not (null or UI.Fonts.Font or WKFont))
                throw new ArgumentException($"{value} is no font", nameof(value));
            Set(ref _font, font);
        }
    }

    [Saved]
    public int FontSize { get; set => Set(ref field, Math.Max(value, 1)); } = 16;

    [Saved]
    public FontStyle FontStyle { get; set => Set(ref field, value); }

    [Saved]
    public TextAnchor Alignment { get; set => Set(ref field, value); } = TextAnchor.MiddleCenter;

    [Saved]
    public LabelOverflow Overflow { get; set => Set(ref field, value); }

    /// <summary>Whether the colour runs from the top of each line to its bottom.</summary>
    [Saved]
    public bool ApplyGradient { get; set => Set(ref field, value); }

    [Saved]
    public Color GradientTop { get; set => Set(ref field, value); } = Color.White;

    [Saved]
    public Color GradientBottom { get; set => Set(ref field, value); } = new(0.7f, 0.7f, 0.7f);

    [Saved]
    public LabelEffect EffectStyle { get; set => Set(ref field, value); }

    [Saved]
    public Color EffectColor { get; set => Set(ref field, value); } = Color.Black;

    /// <summary>Whether "[rrggbb]" and "[-]" change the colour; a backslash before them shows them.</summary>
    [Saved]
    public bool UsesCodes
    {
        get;
        set
        {
            _shownText = null;
            Set(ref field, value);
        }
    }

    public override Texture? MainTexture => Letters?.Texture;

    /// <summary>How the text is laid out.</summary>
    internal TextSettings Settings => SettingsFor(LocalRect.Size, LetterScale);

    /// <summary>What the text is drawn with; none: nothing is shown.</summary>
    private Font? Letters => !_font.Exists() ? null : _font is WKFont font ? font.Letters : (Font)_font;

    /// <summary>The bitmap font whose pictures are drawn, always laid out in their own size.</summary>
    private BitmapFont? Pictures => _font is WKFont { IsDynamic: false } font ? font.BitmapFont : null;

    /// <summary>How many pixels of letters one unit is drawn with.</summary>
    internal float LetterScale => Pictures is { } pictures
        ? (float)Math.Max(pictures.CharacterSize, 1) / FontSize
        : GetComponentInParent<WKRoot>()?.PixelsPerUnit ?? 1f;

    private string ShownText
    {
        get
        {
            if (_shownText is not null)
                return _shownText;
            _colors.Clear();
            return _shownText = ReadText(_colors);
        }
    }

    /// <remarks>While it was off, the font may have laid out its texture anew, and the screen may have got another size.</remarks>
    public override void OnEnable()
    {
        base.OnEnable();
        MarkChanged();
    }

    /// <summary>Has all labels that show the font built anew.</summary>
    internal static void NoteFontChange(EngineObject font)
    {
        foreach (WKLabel label in World.Active<WKLabel>())
        {
            if (label._font == font || label.Letters == font)
                label.MarkChanged();
        }
    }

    /// <summary>The places of the letters, in the pixels of <see cref="LetterScale"/>.</summary>
    internal TextGenerator LayOut()
    {
        _generator.Generate(ShownText, Settings);
        return _generator;
    }

    protected override void Fill(UIMesh mesh)
    {
        if (LayOut(out TextSettings settings) is null)
            return;
        float scale = settings.ScaleFactor;
        float distance = MathF.Max(1f, FontSize / EffectShare);
        if (EffectStyle == LabelEffect.Outline)
        {
            AddLetters(mesh, scale, new(-distance), EffectColor);
            AddLetters(mesh, scale, new(-distance, distance), EffectColor);
            AddLetters(mesh, scale, new(distance), EffectColor);
        }
        if (EffectStyle != LabelEffect.None)
            AddLetters(mesh, scale, new(distance, -distance), EffectColor);
        AddLetters(mesh, scale, Vector2.Zero, null);
    }

    /// <summary>Gives the characters to show.</summary>
    /// <param name="colors">Gets where another colour begins: none is the label's own, and what has no alpha isn't drawn.</param>
    private protected virtual string ReadText(List<(int Start, Color32? Color)> colors)
        => UsesCodes ? ColorCodes.Read(Text, colors) : Text;

    /// <summary>Places the letters; none without a font.</summary>
    private protected TextGenerator? LayOut(out TextSettings settings)
    {
        settings = SettingsFor(LocalRect.Size, LetterScale);
        return _generator.Generate(ShownText, settings) ? _generator : null;
    }

    private protected override (int Width, int Height) Fit(int width, int height)
    {
        if (Overflow is not (LabelOverflow.ResizeFreely or LabelOverflow.ResizeHeight) || Letters is null)
            return (width, height);
        float scale = LetterScale;
        if (Overflow == LabelOverflow.ResizeFreely)
            width = (int)MathF.Ceiling(_generator.GetPreferredWidth(ShownText, SettingsFor(Vector2.Zero, scale)) / scale);
        return (width, (int)MathF.Ceiling(_generator.GetPreferredHeight(ShownText, SettingsFor(new(width, 0f), scale)) / scale));
    }

    private TextSettings SettingsFor(Vector2 area, float scale) => new()
    {
        Font = Letters,
        FontSize = FontSize,
        FontStyle = _font is WKFont font ? FontStyle | font.DynamicStyle : FontStyle,
        Alignment = Alignment,
        HorizontalOverflow = Overflow == LabelOverflow.ResizeFreely ? HorizontalOverflow.Overflow : HorizontalOverflow.Wrap,
        VerticalOverflow = Overflow == LabelOverflow.Clamp ? VerticalOverflow.Truncate : VerticalOverflow.Overflow,
        BestFit = Overflow == LabelOverflow.Shrink && Pictures is null,
        BestFitMinSize = 1,
        BestFitMaxSize = FontSize,
        Extents = area,
        Pivot = Pivot.ToFraction(),
        ScaleFactor = scale,
    };

    /// <summary>Adds all letters, or a copy of them in one colour that stands behind them.</summary>
    private void AddLetters(UIMesh mesh, float scale, Vector2 offset, Color32? effect)
    {
        ReadOnlySpan<UIVertex> vertices = _generator.Vertices;
        if (effect is not null && mesh.VertexCount + vertices.Length * 2 > UIMesh.MostVertices)
            return; // the letters themselves need their room, too
        ReadOnlySpan<TextLine> lines = _generator.Lines;
        Span<UIVertex> quad = stackalloc UIVertex[4];
        Color32 own = Color.WithAlpha(1f);
        int line = 0, change = -1;
        for (int i = 0; i < vertices.Length / 4 - 1; i++) // the last quad isn't for drawing
        {
            while (line + 1 < lines.Length && lines[line + 1].Start <= i)
                line++;
            while (change + 1 < _colors.Count && _colors[change + 1].Start <= i)
                change++;
            ReadOnlySpan<UIVertex> letter = vertices.Slice(i * 4, 4);
            if (letter[0].Position == letter[2].Position) // a blank
                continue;
            Color32 color = change >= 0 ? _colors[change].Color ?? own : own;
            if (color.A == 0)
                continue;
            color = effect ?? color;
            for (int corner = 0; corner < 4; corner++)
            {
                Vector3 position = letter[corner].Position;
                quad[corner] = letter[corner] with
                {
                    Position = position / scale + new Vector3(offset, 0f),
                    Color = ApplyGradient && effect is null ? Shade(color, lines[line], position.Y) : color,
                };
            }
            mesh.AddQuad(quad);
        }
    }

    private Color Shade(Color color, TextLine line, float y)
        => color * Color.Lerp(GradientTop, GradientBottom, (line.Top - y) / line.Height);
}
