using Engine.Rendering.Textures;

namespace Engine.UI.Fonts;

/// <summary>Where a font has its characters from.</summary>
internal abstract class GlyphSource
{
    /// <summary>All characters that were needed so far.</summary>
    public abstract Texture2D Texture { get; }

    /// <summary>Changes when characters were found that had been missing.</summary>
    public virtual int Version => 0;

    public abstract bool Has(int codePoint);

    /// <summary>A character's picture; one without picture and advance when there is none.</summary>
    public abstract Glyph Find(int codePoint, int size, FontStyle style);

    /// <summary>From the baseline to the top of a line, in pixels.</summary>
    public abstract int Ascent(int size);

    /// <summary>From the baseline down to the bottom of a line, in pixels.</summary>
    public abstract int Descent(int size);

    /// <summary>The kerning of two characters, in pixels.</summary>
    public virtual int Kerning(int before, int after) => 0;
}
