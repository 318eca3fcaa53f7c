namespace Engine.UI.Fonts;

/// <summary>Where lines may end: between words, and almost everywhere in Chinese.</summary>
internal static class LineBreaks
{
    /// <summary>Not seen itself, but a line may end behind it.</summary>
    private const char BreakHere = '\u200B';

    private const char FirstWide = '\u2E80';
    private const string NotAtEnd = "‘“「『《〈（【〔［｛([{<";
    private const string NotAtStart = "’”」』》〉）】〕］｝，。：；、？！…—～·%％)]}>,.:;?!";

    public static bool IsAllowedBetween(char before, char after)
    {
        if (after == ' ')
            return false; // spaces hang at the end of their line
        if (before is ' ' or BreakHere)
            return true;
        if (before < FirstWide && after < FirstWide)
            return before == '-' && char.IsLetter(after);
        return !NotAtEnd.Contains(before) && !NotAtStart.Contains(after) && !char.IsLowSurrogate(after);
    }
}
