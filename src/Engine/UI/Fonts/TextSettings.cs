using Engine.UI.Layout;

namespace Engine.UI.Fonts;

/// <summary>How a text is laid out. Two settings are equal when everything in them is.</summary>
[NotForScripts]
public record struct TextSettings
{
    public TextSettings() { }

    public Font? Font { get; set; }

    public int FontSize { get; set; } = 14;

    public FontStyle FontStyle { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Whether tags such as "&lt;b&gt;" are obeyed.</summary>
    public bool RichText { get; set; }

    public TextAnchor Alignment { get; set; }

    /// <summary>Aligns what is seen of the characters instead of their lines.</summary>
    public bool AlignByGeometry { get; set; }

    /// <summary>1 is the font's own distance between lines.</summary>
    public float LineSpacing { get; set; } = 1f;

    public HorizontalOverflow HorizontalOverflow { get; set; }

    public VerticalOverflow VerticalOverflow { get; set; }

    /// <summary>Whether the size is the largest with which the whole text fits.</summary>
    public bool BestFit { get; set; }

    public int BestFitMinSize { get; set; } = 10;

    public int BestFitMaxSize { get; set; } = 40;

    /// <summary>The size of the area; lines are as long as they like where it has no width.</summary>
    public Vector2 Extents { get; set; }

    /// <summary>The point of the area that becomes (0, 0), as a fraction.</summary>
    public Vector2 Pivot { get; set; }

    /// <summary>How many pixels one unit of size and area is drawn with. All results are in pixels.</summary>
    public float ScaleFactor { get; set; } = 1f;
}
