namespace Engine.WKit.Widgets;

/// <summary>A character of a <see cref="BitmapFont"/>. All lengths are in pixels.</summary>
[ForScripts]
public sealed class BitmapGlyph
{
    /// <summary>The character's number.</summary>
    public int Code;

    /// <summary>From the left edge of the font's picture.</summary>
    public int X;

    /// <summary>From the upper edge of the font's picture.</summary>
    public int Y;

    public int Width;

    public int Height;

    /// <summary>From the character's place to its picture.</summary>
    public int OffsetX;

    /// <summary>From the top of the line down to the picture.</summary>
    public int OffsetY;

    /// <summary>To the next character.</summary>
    public int Advance;

    /// <summary>The colour channels that hold the picture, a bit each; 15 for all.</summary>
    public int Channel = 15;

    [NotForScripts]
    public List<KerningPair> Kerning = [];

    /// <summary>Sets the kerning of this character after a previous one.</summary>
    public void SetKerning(int previous, int amount)
    {
        Kerning.RemoveAll(pair => pair.Previous == previous);
        Kerning.Add(new() { Previous = previous, Amount = amount });
    }

    public int GetKerning(int previous)
    {
        foreach (KerningPair pair in Kerning)
        {
            if (pair.Previous == previous)
                return pair.Amount;
        }
        return 0;
    }
}
