namespace Engine.UI.Fonts;

/// <summary>Turns Arabic and Hebrew within a line, so that it reads from right to left. Numbers in it keep their order.</summary>
/// <remarks>The line as a whole runs from the left, and Arabic letters stay in their separate forms.</remarks>
internal static class RightToLeft
{
    private const string Opening = "([{<«", Closing = ")]}>»";
    private const string Separators = ".,:/-+", Signs = "%‰°#$€£¥₪"; // within a number, and beside it
    private const char LeftToRightMark = '\u200E'; // stands for a letter that nobody sees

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

    /// <summary>Numbers behind a word belong to it, as do spaces and marks in between, and the bracket that closes one of theirs.</summary>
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
            else if (FindNumberEnd(text, i) is var behind && behind > i)
                (end, i) = (behind, behind - 1);
            else if (char.IsLetter(text[i]) || text[i] == LeftToRightMark)
                break;
        }
        return end;
    }

    private static void Mirror(ReadOnlySpan<char> text, Span<LayoutCharacter> characters)
    {
        float sum = characters[0].X + characters[^1].X + characters[^1].Advance; // of the left and the right edge
        for (int start = 0, end; start < text.Length; start = end)
        {
            end = FindNumberEnd(text, start);
            bool isNumber = end > start;
            end = Math.Max(start + 1, end);
            while (end < text.Length && characters[end].Advance == 0f)
                end++; // accents stay with their letter
            float shift = sum - characters[start].X - characters[end - 1].X - characters[end - 1].Advance;
            foreach (ref LayoutCharacter character in characters[start..end])
                character = character with { X = character.X + shift, RunsLeft = !isNumber };
            characters[start] = characters[start] with { IsMirrored = Opening.Contains(text[start]) || Closing.Contains(text[start]) };
        }
    }

    /// <summary>The end of a number such as 1,600.50 or 12:30 or 50%; where none begins, its start.</summary>
    private static int FindNumberEnd(ReadOnlySpan<char> text, int start)
    {
        int end = SkipSigns(text, start);
        if (!IsDigit(text, end))
            return start;
        while (IsDigit(text, end) || (IsDigit(text, end + 1) && Separators.Contains(text[end])))
            end++;
        return SkipSigns(text, end);
    }

    private static int SkipSigns(ReadOnlySpan<char> text, int index)
    {
        while (index < text.Length && Signs.Contains(text[index]))
            index++;
        return index;
    }

    private static bool IsDigit(ReadOnlySpan<char> text, int index) => index < text.Length && char.IsDigit(text[index]);

    private static bool IsRightToLeft(char character) => character is (>= '\u0590' and <= '\u08FF') or (>= '\uFB1D' and <= '\uFDFF') or (>= '\uFE70' and < '\uFEFF');

    private static bool IsTag(LayoutCharacter character) => character.Size == 0;
}
