/*
 * Table-driven tests of the single pattern builders, with a few tests for slices and recursive
 * rules. Matches pairs a pattern and a text with the end position, and Refusals pairs an action
 * with its exact error message; one theory runs through each table. Recursive patterns are built
 * through a proxy, whose From can be used in a rule before To is set.
 */
using Client.Chat.Patterns;

namespace Client.Tests.Chat.Patterns;

/// <summary>What each pattern reads, and which arguments are refused.</summary>
public sealed class PatternTests
{
    /// <summary>
    /// Static fields are initialised from top to bottom, so these patterns must stay above the
    /// tables that use them, or the tables would receive nulls.
    /// </summary>
    private static readonly PegPattern Digit = PegPatterns.Range('0', '9');
    private static readonly PegPattern A = PegPatterns.Literal("a"), B = PegPatterns.Literal("b");
    /// <summary>
    /// A proxy that never gets its To. Matching it throws, so the row Choice(A, Unset) also shows
    /// that a choice stops at its first success.
    /// </summary>
    private static readonly PegPattern Unset = PegPatterns.Proxy().From;

    /// <summary>A pattern, a text, and where the match ends; -1 when there is none.</summary>
    public static readonly TheoryData<PegPattern, string, int> Matches = new()
    {
        { PegPatterns.Literal("ab"), "abc", 2 },
        { PegPatterns.Literal("ab"), "a", -1 },
        { PegPatterns.Literal(""), "", 0 },
        { PegPatterns.Empty(), "", 0 },
        { PegPatterns.Any(0), "", 0 },
        { PegPatterns.Any(int.MaxValue), "ab", -1 },
        { PegPatterns.Range('a', 'z'), "", -1 },
        { PegPatterns.Range('a', 'z'), "A", -1 },
        { PegPatterns.Range('z', 'a'), "m", -1 },
        { PegPatterns.Set("xyz"), "z", 1 },
        { PegPatterns.Set(""), "z", -1 },
        { PegPatterns.Callback((_, position) => position), "", 0 },
        { PegPatterns.Callback((_, _) => -5), "a", -1 },
        { PegPatterns.Repeat(null!, 0), "a", 0 },
        { PegPatterns.Repeat(Digit, 6), "1234567", 6 },
        { PegPatterns.Repeat(Digit, 6), "12345", -1 },
        { PegPatterns.AtLeast(Digit, 0), "x", 0 },
        { PegPatterns.AtLeast(Digit, 2), "1x", -1 },
        { PegPatterns.AtLeast(Digit, 2), "123x", 3 },
        { PegPatterns.AtLeast(PegPatterns.Empty(), 3), "x", 0 },
        { PegPatterns.AtLeast(PegPatterns.AtLeast(Digit, 0), 0), "12x", 2 },
        { PegPatterns.Between(Digit, 1, 4), "1234a", 4 },
        { PegPatterns.Between(Digit, 1, 4), "12345", -1 },
        { PegPatterns.Between(Digit, 0, 0), "a", 0 },
        { PegPatterns.AtMost(Digit, 1), "12", -1 },
        { PegPatterns.Choice(PegPatterns.Sequence(A, B), A), "ac", 1 },
        { PegPatterns.Choice([PegPatterns.Sequence([A, B, B]), PegPatterns.Sequence([A]), B]), "abc", 1 },
        { PegPatterns.Choice(PegPatterns.Sequence(A, PegPatterns.Not(B)), PegPatterns.Any(1)), "ab", 1 },
        { PegPatterns.Sequence(PegPatterns.And(A), PegPatterns.Any(1)), "ab", 1 },
        { PegPatterns.If(A, B, B), "ab", 2 },
        { PegPatterns.If(A, B, B), "b", 1 },
        { PegPatterns.If(PegPatterns.Sequence(A, A), B, PegPatterns.Any(2)), "abb", 2 },
        { PegPatterns.Choice(A, Unset), "a", 1 },
        { Brackets(), "((()))x", 6 },
        { Brackets(), "((())x", -1 },
    };

    /// <summary>
    /// Each call is wrapped in an action so that it throws inside the test and not while the table
    /// is built. Parameters count from 1 but array indexes from 0: the first null in [A, B, null,
    /// null] is at index 2. In the callback row the first match must succeed, because ?. would
    /// otherwise skip its argument, where the second callback goes back from 1 to 0 and throws.
    /// </summary>
    public static readonly TheoryData<Action, string> Refusals = new()
    {
        { () => PegPatterns.Any(-1), "bad param #1 (must not be less then zero)" },
        { () => PegPatterns.Repeat(A, -1), "bad param #2 (must be greater then zero)" },
        { () => PegPatterns.Between(A, 2, 1), "bad param #3 (must not be less then param #2)" },
        { () => PegPatterns.AtMost(A, -1), "bad param #3 (must not be less then param #2)" },
        { () => PegPatterns.Sequence([]), "bad param #1 (must not be empty)" },
        { () => PegPatterns.Choice([A, B, null!, null!]), "bad param #1 at index 2 (any item must not be null)" },
        { () => PegPatterns.Sequence(null!), "bad param #1 (must not be null)" },
        { () => PegPatterns.Not(null!), "bad param #1 (must not be null)" },
        { () => A.Match(null!), "bad param #1 (must not be null)" },
        { () => PegPatterns.Callback((_, _) => 0).Match("")?.EndPosition.Equals(PegPatterns.Sequence(A, PegPatterns.Callback((_, _) => 0)).Match("a")), "reading cursor must not move backward" },
        { () => Unset.Match(""), "can not use before set value" },
        { () => PegPatterns.Dynamic().Match(""), "fail to get real value of dynamic pattern" },
    };

    /// <summary>
    /// A failed match is null and becomes -1. Upper limits refuse a longer run and don't stop
    /// within it: Between 1 and 4 reads "1234a" to 4 but fails on "12345". If goes on after its
    /// condition, so "ab" ends at 2, while the other branch starts again where the condition began.
    /// Repeating a pattern that reads nothing must still come to an end.
    /// </summary>
    [Theory, MemberData(nameof(Matches))]
    public void EachPatternReadsItsPart(PegPattern pattern, string text, int end) => Assert.Equal(end, pattern.Match(text)?.EndPosition ?? -1);

    [Theory, MemberData(nameof(Refusals))]
    public void WrongArgumentsAreNamed(Action action, string message)
        => Assert.Equal(message, Assert.Throws<PegArgumentException>(action).Message);

    [Fact]
    public void SlicesStayInsideTheirTextAndCompareByWhatTheyRead()
    {
        // The pair (1, int.MaxValue) is there because start plus length overflows to a negative
        // number, which a plain comparison with the text length would accept.
        foreach ((int start, int length) in new[] { (-1, 1), (0, -1), (0, 4), (3, 1), (1, int.MaxValue) })
            Assert.Equal("invalid range", Assert.Throws<PegException>(() => new PegTextSlice("abc", start, length)).Message);
        Assert.Equal(new PegTextSlice("abc", 1, 1), new PegTextSlice("b", 0, 1));
        // An empty slice equals the default one, wherever it starts.
        Assert.Equal(new PegTextSlice("abc", 3, 0), default);
        // CharAt counts from the slice's start and is not held to its length: 1 + 1 gives index 2,
        // the 'c'.
        Assert.Equal('c', new PegTextSlice("abc", 1, 0).CharAt(1));
    }

    [Fact]
    public void ARuleThatBeginsWithItselfIsAnErrorAndNoEndlessMatch()
    {
        // Reading the rule at position 0 first asks for the same rule at position 0, with nothing
        // read between. Assert.Throws wants exactly PegException, not a type derived from it.
        IPatternProxy rule = PegPatterns.Proxy();
        rule.To = PegPatterns.Choice(PegPatterns.Sequence(rule.From, A), A);
        Assert.Throws<PegException>(() => rule.From.Match("aaa"));
    }

    private static PegPattern Brackets()
    {
        // The rule contains itself through From. "((())x" opens three and closes two, so there is
        // no match, not even a shorter one.
        IPatternProxy brackets = PegPatterns.Proxy();
        brackets.To = PegPatterns.Sequence([PegPatterns.Literal("("), PegPatterns.Choice(brackets.From, PegPatterns.Empty()), PegPatterns.Literal(")")]);
        return brackets.From;
    }
}
