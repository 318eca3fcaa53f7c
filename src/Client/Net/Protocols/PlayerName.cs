using System.Globalization;
using System.Text;

namespace Client.Net.Protocols;

/// <summary>How new players may be called: nobody looks like somebody else by what isn't seen.</summary>
[ForScripts]
public static class PlayerName
{
    /// <summary>No script puts more on one letter.</summary>
    private const int MostMarks = 3;

    /// <summary>The first and the last of the letters that show nothing, and of marks whose letters are there with them already.</summary>
    private static readonly (int First, int Last)[] Unwanted =
    [
        (0x0300, 0x036F), (0x115F, 0x1160), (0x17B4, 0x17B5), (0x180B, 0x180F), (0x1AB0, 0x1AFF), (0x1DC0, 0x1DFF), (0x20D0, 0x20FF),
        (0x2800, 0x2800), (0x3099, 0x309A), (0x3164, 0x3164), (0xFE00, 0xFE0F), (0xFE20, 0xFE2F), (0xFFA0, 0xFFA0), (0xE0100, 0xE01EF),
    ];

    /// <returns>What one sees of a name, written in one way only and with single spaces; it may be empty.</returns>
    public static string Tidy(string name)
    {
        StringBuilder seen = new();
        int marks = MostMarks; // none stands alone
        foreach (Rune letter in ComposedLetters.Compose(name).EnumerateRunes())
        {
            if (!Rune.IsWhiteSpace(letter) && !IsSeen(letter))
                continue;
            marks = Rune.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            if (marks <= MostMarks)
                seen.Append(Usual(letter));
        }
        return string.Join(' ', seen.ToString().Split(default(char[]), StringSplitOptions.RemoveEmptyEntries));
    }

    /// <returns>A name as most write theirs, with a capital letter before each word; the same for all ways to write it.</returns>
    public static string TitleOf(string name) => CultureInfo.InvariantCulture.TextInfo.ToTitleCase(KeyOf(name));

    /// <returns>What is the same for all ways to write a name, also in capital letters: some of those have two small ones, as the Greek sigma.</returns>
    public static string KeyOf(string name) => Tidy(name).ToUpperInvariant().ToLowerInvariant();

    /// <remarks>Some small letters have a second capital that looks like the usual one, as the signs for kelvin and ohm: it would be somebody else.</remarks>
    private static Rune Usual(Rune letter)
    {
        Rune small = Rune.ToLowerInvariant(letter);
        return letter == small ? letter : Rune.ToUpperInvariant(small);
    }

    private static bool IsSeen(Rune letter)
        => Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned)
            && !Array.Exists(Unwanted, range => letter.Value >= range.First && letter.Value <= range.Last);
}
