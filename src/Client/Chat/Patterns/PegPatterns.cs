using Client.Chat.Patterns.Matching;
using Client.Chat.Patterns.Nodes;
using static Client.Chat.Patterns.PegArgCheck;

namespace Client.Chat.Patterns;

/// <summary>Makes patterns and matches them.</summary>
public static class PegPatterns
{
    /// <summary>Matches everywhere and reads nothing.</summary>
    public static PegPattern Empty() => PegEmptyPattern.Instance;

    public static PegPattern Literal(string text) => new PegLiteralPattern(NotNull(text, 1));

    /// <summary>A number of characters of any kind.</summary>
    public static PegPattern Any(int count) => new PegAnyPattern(NotNegative(count, 1));

    /// <summary>One character from a first to a last one.</summary>
    public static PegPattern Range(char from, char to) => new PegRangePattern(from, to);

    /// <summary>One of some characters.</summary>
    public static PegPattern Set(string chars) => new PegSetPattern(NotNull(chars, 1));

    public static PegPattern Callback(PegMatchCallback callback) => new PegCallbackPattern(NotNull(callback, 1));

    public static PegPattern Captured(PegPattern pattern, ICaptor? captor = null) => With(new PegCapturePattern(NotNull(pattern, 1)), captor);

    /// <summary>Exactly so many in a row; what follows doesn't matter.</summary>
    public static PegPattern Repeat(PegPattern pattern, int count)
        => count == 0 ? Empty() : new PegRepeatPattern(NotNull(pattern, 1), GreaterThanZero(count, 2));

    /// <summary>As many in a row as there are, but no fewer than a number.</summary>
    public static PegPattern AtLeast(PegPattern pattern, int min) => new PegAtLeastPattern(NotNull(pattern, 1), NotNegative(min, 2));

    /// <summary>All in a row, if their number lies between two others; no match if there are more.</summary>
    public static PegPattern Between(PegPattern pattern, int min, int max)
        => new PegBetweenPattern(NotNull(pattern, 1), NotNegative(min, 2), NotLessThan(max, 3, min, 2));

    /// <inheritdoc cref="Between"/>
    public static PegPattern AtMost(PegPattern pattern, int max) => Between(pattern, 0, max);

    /// <summary>One pattern after the other.</summary>
    public static PegPattern Sequence(PegPattern first, PegPattern second) => new PegSequencePair(NotNull(first, 1), NotNull(second, 2));

    /// <inheritdoc cref="Sequence(PegPattern, PegPattern)"/>
    public static PegPattern Sequence(PegPattern[] patterns) => new PegSequenceList(Checked(patterns));

    /// <summary>The first pattern that matches; the others aren't tried any more.</summary>
    public static PegPattern Choice(PegPattern first, PegPattern second) => new PegChoicePair(NotNull(first, 1), NotNull(second, 2));

    /// <inheritdoc cref="Choice(PegPattern, PegPattern)"/>
    public static PegPattern Choice(PegPattern[] patterns) => new PegChoiceList(Checked(patterns));

    /// <summary>Matches where a pattern does, but reads nothing.</summary>
    public static PegPattern And(PegPattern pattern) => new PegAndPattern(NotNull(pattern, 1));

    /// <summary>Matches where a pattern doesn't, and reads nothing.</summary>
    public static PegPattern Not(PegPattern pattern) => new PegNotPattern(NotNull(pattern, 1));

    /// <summary>Goes on with the second pattern after the condition; without that, the third one decides.</summary>
    public static PegPattern If(PegPattern condition, PegPattern then, PegPattern otherwise)
        => new PegIfPattern(NotNull(condition, 1), NotNull(then, 2), NotNull(otherwise, 3));

    /// <summary>For rules that contain themselves.</summary>
    public static IPatternProxy Proxy() => new PegProxyPattern();

    /// <summary>Runs the captors inside a pattern as soon as it has matched; then the judge may refuse it.</summary>
    public static PegPattern MatchTime(PegPattern pattern, IMatchTimeJudger? judger = null) => MatchTime(pattern, null, judger);

    /// <inheritdoc cref="MatchTime(PegPattern, IMatchTimeJudger?)"/>
    public static PegPattern MatchTime(PegPattern pattern, ICaptor? captor, IMatchTimeJudger? judger)
    {
        PegPattern made = With(new PegMatchTimePattern(NotNull(pattern, 1)), captor);
        made.SetJudger(judger);
        return made;
    }

    /// <summary>A capture that runs when the <see cref="MatchTime(PegPattern, IMatchTimeJudger?)"/> pattern around it has matched.</summary>
    public static PegPattern MatchTimeCapture(PegPattern pattern, ICaptor? captor = null)
        => With(new PegMatchTimeCapturePattern(NotNull(pattern, 1)), captor);

    /// <summary>Holds the place of a pattern that a judge or captor names during the match.</summary>
    public static PegPattern Dynamic() => new PegDynamicPattern();

    /// <summary>Matches the beginning of a text; none when it doesn't match.</summary>
    public static IMatchResult? Match(PegPattern pattern, string subject, object? processParam) => new PegMatcher(pattern, subject, processParam).Run();

    private static PegPattern With(PegPattern pattern, ICaptor? captor)
    {
        pattern.SetCaptor(captor);
        return pattern;
    }

    private static PegPattern[] Checked(PegPattern[] patterns) => NotEmpty(NoNullItems(NotNull(patterns, 1), 1), 1);
}
