/*
 * Views a stretch of a string by start and length, so that cutting and comparing work on the same
 * source and only ToString makes a new string.
 */
namespace Client.UI.Texts.Lines;

/// <summary>A part of a text, which isn't copied.</summary>
public readonly record struct RichTextSlice
{
    public RichTextSlice(string source) : this(source, 0, source.Length) { }

    public RichTextSlice(string source, int start, int length)
    {
        // Subtracting can't overflow once both are known not to be negative; start + length could.
        if (start < 0 || length < 0 || start > source.Length - length)
            throw new ArgumentException("invalid range");
        (Source, Start, Length) = (source, start, length);
    }

    /// <summary>
    /// Null in a default slice, which thus reads as empty.
    /// </summary>
    public string Source => field ?? "";

    public int Start { get; }

    public int Length { get; }

    public int End => Start + Length;

    public ReadOnlySpan<char> Characters => Source.AsSpan(Start, Length);

    public char this[int index] => Characters[index];

    public RichTextSlice this[Range range]
    {
        get
        {
            (int offset, int length) = range.GetOffsetAndLength(Length);
            // Offsets count from this slice: [1..^1] of start 3, length 5 gives start 4, length 3.
            return new(Source, Start + offset, length);
        }
    }

    /// <summary>Two parts are equal when they read the same.</summary>
    public bool Equals(RichTextSlice other) => Characters.SequenceEqual(other.Characters);

    public bool Equals(string text) => Characters.SequenceEqual(text);

    public override int GetHashCode() => string.GetHashCode(Characters);

    public override string ToString() => Characters.ToString();
}
