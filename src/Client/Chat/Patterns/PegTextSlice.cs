namespace Client.Chat.Patterns;

/// <summary>A stretch of a text, which isn't copied. One that nobody filled is empty and has no text.</summary>
public readonly record struct PegTextSlice
{
    public PegTextSlice(string text, int start, int length)
    {
        if (start < 0 || length < 0 || length > text.Length - start)
            throw new PegException("invalid range");
        (Text, Start, Length) = (text, start, length);
    }

    /// <summary>The whole text.</summary>
    public string? Text { get; }

    public int Start { get; }

    public int Length { get; }

    public int End => Start + Length;

    public ReadOnlySpan<char> Span => Text.AsSpan(Start, Length);

    /// <summary>The character at an index from the start, which may lie outside the stretch but not outside the text.</summary>
    public char CharAt(int index) => Text![Start + index];

    /// <summary>Two stretches are equal when they read the same.</summary>
    public bool Equals(PegTextSlice other) => Span.SequenceEqual(other.Span);

    public override int GetHashCode() => string.GetHashCode(Span);

    public override string ToString() => Span.ToString();
}
