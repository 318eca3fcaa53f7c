using Engine.UI.Fonts;
using Engine.UI.Layout;

namespace Engine.UI.Immediate;

/// <summary>How a text of the immediate interface looks.</summary>
public sealed class GuiStyle
{
    /// <summary>In pixels.</summary>
    public int FontSize { get; set; } = 16;

    public FontStyle FontStyle { get; set; }

    public Color TextColor { get; set; } = Color.White;

    public TextAnchor Alignment { get; set; }

    /// <summary>Of a button that nobody touches.</summary>
    public Color ButtonColor { get; set; } = new(0.16f, 0.18f, 0.24f, 0.9f);

    /// <summary>How far a button's corners are rounded, in pixels.</summary>
    public float Corner { get; set; }
}
