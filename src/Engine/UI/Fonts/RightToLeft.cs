namespace Engine.UI.Fonts;

/// <summary>Turns Arabic and Hebrew within a line, so that it reads from right to left. Numbers in it keep their order.</summary>
/// <remarks>The line as a whole runs from the left, and Arabic letters stay in their separate forms.</remarks>
internal static class RightToLeft
{
    private const string Opening = "([{<«", Closing = ")]}>»";

    /// <param name="text">Of the line.</param>
    /// <param name="characters">The same units; their places change.</param>
    public static void Arrange(ReadOnlySpan<char> text, Span<LayoutCharacter> characters)
    {
        for (int start = 0; start < text.Length; start++)
        {
            if (!IsRightToLeft(text[start]) || IsTag(characters[start]))
                continue;
            int end = FindEnd(text, characters, start);
            Mirror(text[start..end], characters[start..end]);
            start = end - 1;
        }
    }

    /// <summary>Spaces, marks and numbers between two words belong to them, and so does the bracket that closes one of theirs.</summary>
    private static int FindEnd(ReadOnlySpan<char> text, ReadOnlySpan<LayoutCharacter> characters, int start)
    {
        int end = start + 1, open = 0;
        for (int i = end; i < text.Length; i++)
        {
            if (IsTag(characters[i]))
                continue;
            if (Opening.Contains(text[i]))
                open++;
            else if (open > 0 && Closing.Contains(text[i]))
                (open, end) = (open - 1, i + 1);
            else if (IsRightToLeft(text[i]))
                end = i + 1;
            else if (char.IsLetter(text[i]))
                break;
        }
        return end;
    }

    private static void Mirror(ReadOnlySpan<char> text, Span<LayoutCharacter> characters)
    {
        float sum = characters[0].X + characters[^1].X + characters[^1].Advance; // of the left and the right edge
        for (int start = 0, end; start < text.Length; start = end)
        {
            end = start + 1;
            while (end < text.Length && (characters[end].Advance == 0f || (char.IsDigit(text[start]) && IsOfNumber(text, end))))
                end++; // accents stay with their letter
            float shift = sum - characters[start].X - characters[end - 1].X - characters[end - 1].Advance;
            foreach (ref LayoutCharacter character in characters[start..end])
                character = character with { X = character.X + shift };
            characters[start] = characters[start] with { IsMirrored = Opening.Contains(text[start]) || Closing.Contains(text[start]) };
        }
    }

    private static bool IsOfNumber(ReadOnlySpan<char> text, int index)
        => char.IsDigit(text[index]) || (text[index] is '.' or ',' or ':' or '/' && index + 1 < text.Length && char.IsDigit(text[index + 1]));

    private static bool IsRightToLeft(char character) => character is (>= '\u0590' and <= '\u08FF') or (>= '\uFB1D' and <= '\uFDFF') or (>= '\uFE70' and < '\uFEFF');

    private static bool IsTag(LayoutCharacter character) => character.Size == 0;
}
