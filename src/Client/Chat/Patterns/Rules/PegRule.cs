namespace Client.Chat.Patterns.Rules;

/// <summary>A pattern that can be written in expressions: <c>+</c> is one after the other, <c>|</c> the first that matches, <c>!</c> not.</summary>
/// <remarks>A text stands for itself, and a number for so many characters of any kind.</remarks>
public readonly struct PegRule(PegPattern pattern)
{
    public PegPattern Pattern => pattern;

    public static implicit operator PegRule(PegPattern pattern) => new(pattern);

    public static implicit operator PegRule(string text) => new(PegPatterns.Literal(text));

    public static implicit operator PegRule(int count) => new(PegPatterns.Any(count));

    public static implicit operator PegPattern(PegRule rule) => rule.Pattern;

    public static PegRule operator +(PegRule left, PegRule right) => Seq(left, right);

    public static PegRule operator |(PegRule left, PegRule right) => Or(left, right);

    public static PegRule operator !(PegRule rule) => Not(rule);

    /// <summary>One rule after the other.</summary>
    public static PegRule Seq(PegRule left, PegRule right) => new(PegPatterns.Sequence(left, right));

    /// <summary>The left rule, or the right one where that doesn't match.</summary>
    public static PegRule Or(PegRule left, PegRule right) => new(PegPatterns.Choice(left, right));

    /// <summary>Reads nothing, and matches where the rule doesn't.</summary>
    public static PegRule Not(PegRule rule) => new(PegPatterns.Not(rule));

    public static PegRule Capture(PegRule rule, ICaptor captor) => new(PegPatterns.Captured(rule, captor));

    public static PegRule Capture(PegRule rule, PegOpenFunction open) => rule.CaptureWith(open, null);

    /// <summary>At least <paramref name="count"/> in a row; a negative number: at most so many, and no match if there are more.</summary>
    public static PegRule Repeat(PegRule rule, int count)
        => new(count >= 0 ? PegPatterns.AtLeast(rule, count) : PegPatterns.AtMost(rule, -count));

    public static PegPattern ToPattern(PegRule rule) => rule.Pattern;

    /// <summary>Exactly so many in a row; what follows doesn't matter.</summary>
    public PegRule Times(int count) => new(PegPatterns.Repeat(pattern, count));

    /// <summary>All in a row, if their number lies between two others.</summary>
    public PegRule Between(int min, int max) => new(PegPatterns.Between(pattern, min, max));

    public PegRule CaptureWith(PegOpenFunction? open, PegCloseFunction? close) => new(PegPatterns.Captured(pattern, new PegDelegateCaptor(open, close)));
}
