using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI.Fonts;
using Engine.UI.Layout;

namespace Engine.UI.Elements;

/// <summary>Shows a text.</summary>
[ForScripts]
public class Text : MaskableGraphic, ILayoutElement, IListed<Text>
{
    static Text()
    {
        Font.TextureRebuilt += font =>
        {
            foreach (Text text in World.Active<Text>())
            {
                if (text.Font != font || text.IgnoresFontTexture)
                    continue;
                text.Generator.Invalidate();
                text.SetVerticesDirty();
                text.SetMaterialDirty();
            }
        };
        Font.CharactersFound += characters =>
        {
            foreach (Text text in World.Active<Text>())
            {
                if (text.DisplayedText.AsSpan().ContainsAny(characters))
                    text.SetAllDirty();
            }
        };
    }

    public Text() => Shape.StandsOnWholePixels = true;

    /// <summary>The characters to show, with tags if <see cref="RichText"/> is on.</summary>
    [Saved]
    public virtual string Content
    {
        get;
        set => Set(ref field, value ?? "");
    } = "";

    /// <summary>The font in use; setting none goes back to the engine's own.</summary>
    [Saved]
    public Font? Font { get => field.Exists() ? field : Font.Default; set => SetContent(ref field, value); }

    [Saved]
    public int FontSize { get; set => Set(ref field, Math.Max(value, 0)); } = 14;

    [Saved]
    public FontStyle FontStyle { get; set => Set(ref field, value); }

    [Saved]
    public TextAnchor Alignment { get; set => Set(ref field, value); }

    /// <summary>Aligns what is seen of the characters instead of their lines.</summary>
    [Saved]
    public bool AlignByGeometry { get; set => Set(ref field, value); }

    /// <summary>Whether the tags b, i, size and color are obeyed.</summary>
    [Saved]
    public bool RichText { get; set => Set(ref field, value); } = true;

    /// <summary>Whether the size is the largest with which the whole text fits.</summary>
    [Saved]
    public bool BestFit { get; set => Set(ref field, value); }

    [Saved]
    public int BestFitMinSize { get; set => Set(ref field, value); } = 10;

    [Saved]
    public int BestFitMaxSize { get; set => Set(ref field, value); } = 40;

    /// <summary>1 is the font's own distance between lines.</summary>
    [Saved]
    public float LineSpacing { get; set => Set(ref field, value); } = 1f;

    [Saved]
    public HorizontalOverflow HorizontalOverflow { get; set => Set(ref field, value); }

    [Saved]
    public VerticalOverflow VerticalOverflow { get; set => Set(ref field, value); }

    public override Texture MainTexture => Font!.Texture;

    /// <summary>Lays out what is drawn.</summary>
    public TextGenerator Generator { get; } = new(0);

    /// <summary>Measures for layouts, without disturbing what is drawn.</summary>
    public TextGenerator LayoutGenerator { get; } = new(0);

    /// <summary>How many pixels of glyphs one unit of this object is drawn with.</summary>
    public float PixelsPerUnit => Canvas is { } canvas ? canvas.GlyphPixelsPerUnit : 1f;

    public virtual float MinWidth => 0f;

    public virtual float PreferredWidth
        => LayoutGenerator.GetPreferredWidth(DisplayedText, GetGenerationSettings(Vector2.Zero)) / PixelsPerUnit;

    public virtual float FlexibleWidth => -1f;

    public virtual float MinHeight => 0f;

    public virtual float PreferredHeight
        => LayoutGenerator.GetPreferredHeight(DisplayedText, GetGenerationSettings(new(RectTransform.Rect.Width, 0f))) / PixelsPerUnit;

    public virtual float FlexibleHeight => -1f;

    public virtual int LayoutPriority => 0;

    /// <summary>What is laid out and drawn; classes may read markup of their own out of the content.</summary>
    [NotForScripts]
    public virtual string DisplayedText => Content;

    /// <summary>Set while the mesh is being built: a font texture that grows meanwhile needs no second build.</summary>
    protected bool IgnoresFontTexture { get; set; }

    public virtual void CalculateLayoutInputHorizontal() { }

    public virtual void CalculateLayoutInputVertical() { }

    /// <summary>How this text is laid out in an area of a given size, in units of this object.</summary>
    public TextSettings GetGenerationSettings(Vector2 extents) => new()
    {
        Font = Font,
        FontSize = FontSize,
        FontStyle = FontStyle,
        Color = Color,
        RichText = RichText,
        Alignment = Alignment,
        AlignByGeometry = AlignByGeometry,
        LineSpacing = LineSpacing,
        HorizontalOverflow = HorizontalOverflow,
        VerticalOverflow = VerticalOverflow,
        BestFit = BestFit,
        BestFitMinSize = BestFitMinSize,
        BestFitMaxSize = BestFitMaxSize,
        Extents = extents,
        Pivot = RectTransform.Pivot,
        ScaleFactor = PixelsPerUnit,
    };

    public override void PopulateMesh(UIMesh mesh)
    {
        IgnoresFontTexture = true;
        Generator.Generate(DisplayedText, GetGenerationSettings(RectTransform.Rect.Size));
        IgnoresFontTexture = false;

        mesh.Clear();
        ReadOnlySpan<UIVertex> vertices = Generator.Vertices;
        if (vertices.Length <= 4) // the last quad isn't for drawing
            return;
        float unitsPerPixel = 1f / PixelsPerUnit;
        Vector2 first = new Vector2(vertices[0].Position.X, vertices[0].Position.Y) * unitsPerPixel;
        Vector3 offset = new(PixelAdjustedPoint(first) - first, 0f);
        Span<UIVertex> quad = stackalloc UIVertex[4];
        for (int i = 0; i < vertices.Length - 4; i += 4)
        {
            for (int corner = 0; corner < 4; corner++)
                quad[corner] = vertices[i + corner] with { Position = vertices[i + corner].Position * unitsPerPixel + offset };
            mesh.AddQuad(quad);
        }
    }

    private void Set<T>(ref T field, T value)
    {
        if (!Fields.Change(ref field, value))
            return;
        SetVerticesDirty();
        SetLayoutDirty();
    }
}
