/*
 * Tests of captures in the PEG patterns, using captors that either write to a log or rewrite text.
 * Building a rule and calling Match runs only the match-time captors and judges; ordinary captors
 * wait until ProcessCapture is called on the result. That call hands an environment to the
 * outermost captor, and what a captor returns becomes the environment of those inside it. The
 * logging tests compare the whole log, so order, nesting and number of calls count.
 */
using System.Text;
using Client.Chat.Patterns;
using Client.Chat.Patterns.Rewriting;
using Client.Chat.Patterns.Rules;
using static Client.Chat.Patterns.Rules.ChatPegGrammar;
using static Client.Chat.Patterns.Rules.PegRule;

namespace Client.Tests.Chat.Patterns;

public sealed class CaptureTests
{
    /// <summary>
    /// xUnit makes a new instance for each test, so the log starts empty; one test clears it
    /// halfway.
    /// </summary>
    private readonly StringBuilder _log = new();

    [Fact]
    public void CaptorsSeeTheirTextsInOrderWithWhatTheOneAroundThemGave()
    {
        PegRule inner = Capture("b", Note("B"));
        IMatchResult result = Capture("a" + inner + "c", Note("A")).Pattern.Match("abc")!;
        Assert.Equal("", _log.ToString());
        // A gets null, which prints as nothing, and returns "A", which B then sees. A second run
        // repeats all calls, so processing does not use up the result.
        result.ProcessCapture(null);
        const string Calls = "A<abc,> B<b,A> B>b,A=B A>abc,=A ";
        Assert.Equal(Calls, _log.ToString());
        result.ProcessCapture(null);
        Assert.Equal(Calls + Calls, _log.ToString());
        Assert.Equal("MatchResult {EndPosition = 3}", result.ToString());
    }

    [Fact]
    public void OnlyTheSuccessfulReadingIsCaptured()
    {
        PegRule a = Capture("a", Note("a"));
        PegRule ahead = PegPatterns.And(a + Capture("b", Note("ahead")));
        // The first choice captures "a" before failing at "x", and both lookaheads read captures
        // too. None of these reach the log, only the "a" and "b" of the final reading.
        Process(a + "x" | ahead + !(a + "c") + a + Capture("b", Note("b")), "ab");
        Assert.Equal("a<a,> a>a,=a b<b,> b>b,=b ", _log.ToString());
    }

    [Fact]
    public void CapturesOfARememberedReadingCountAgain()
    {
        PegRuleProxy proxy = Proxy();
        PegRule list = proxy.From;
        proxy.To(Capture("a", Note("a")) + (list | P()));
        // At position 1 the list is read for "!" and again for ".". The log must hold two entries,
        // neither lost nor doubled.
        Process(list + "!" | list + "?" | "a" + (list + "!" | list + "."), "aaa.");
        Assert.Equal("a<a,> a>a,=a a<a,> a>a,=a ", _log.ToString());

        _log.Clear();
        PegRule row = Repeat(Capture(Set("ab"), Note("r")), 0);
        // The row "ba" is first read bare and then inside R, so its captors must see R as their
        // environment.
        Process(row + "!" | "a" + (row + "!" | row + "?" | Capture(row, Note("R")) + "."), "aba.");
        Assert.Equal("R<ba,> r<b,R> r>b,R=r r<a,R> r>a,R=r R>ba,=R ", _log.ToString());
    }

    [Fact]
    public void JudgesDecideWhileMatching()
    {
        int depth = 0;
        // "now" runs during matching so that the judge can read its text. For "bad" the judge
        // returns false, the choice falls to "other", and "word" never appears in the log.
        PegRule word = MatchTime(
            PegPatterns.MatchTimeCapture(Repeat(Range('a', 'z'), 1), Note("now")),
            state =>
            {
                depth = state.StackDepth;
                return state.Capture.ToString() != "bad";
            });
        PegRule text = Capture(word, Note("word")) | Capture(3, Note("other"));
        Process(text, "bad");
        Assert.Equal("now<bad,> now>bad,=now other<bad,> other>bad,=other ", _log.ToString());
        Assert.True(depth > 0);
    }

    [Fact]
    public void AJudgeNamesThePatternForAPlaceholder()
    {
        PegPattern same = PegPatterns.Dynamic();
        PegRule quote = MatchTime(PegPatterns.MatchTimeCapture(P(1), Note("quote")), state =>
        {
            // The first character becomes the closing one: after ' the text runs past " to the
            // next ', ending at 4.
            state.SetMatchTimeDynamicPattern(same, PegPatterns.Literal(state.Capture.ToString()));
            return true;
        });
        PegRule text = quote + Repeat(!P(same) + 1, 0) + same;
        Assert.Equal(4, text.Pattern.Match("'a\"'b")?.EndPosition);
        Assert.Equal(4, text.Pattern.Match("\"a'\"b")?.EndPosition);
        Assert.Null(text.Pattern.Match("'a\""));
    }

    [Fact]
    public void AfterTheMatchNobodyCanChangeIt()
    {
        // StackDepth, readable in a judge, throws when an ordinary captor asks for it.
        ICaptor late = new PegDelegateCaptor(state => state.StackDepth, null);
        Assert.Throws<PegArgumentException>(() => Process(Capture(1, late), "a"));
    }

    [Theory]
    [InlineData("a[b]c", "a[B]c")]
    [InlineData("", "")]
    [InlineData("bb", "BB")]
    [InlineData("x{1b2}y", "xBy")]
    [InlineData("x{12}y", "xy")]
    [InlineData("x<b>y", "x<b>y")]
    [InlineData("x--y-", "xy")]
    public void RewritingCaptorsReplaceTheirStretches(string text, string expected)
    {
        PegRule upper = Capture("b", ReplaceCaptor.Replace((capture, _) => capture.ToString().ToUpperInvariant(), null));
        // Collect keeps only what inner captors give, so "{1b2}" becomes "B"; Substitute below
        // keeps the text between them as well.
        PegRule collected = Capture("{" + Repeat(upper | !P("}") + 1, 0) + "}", ReplaceCaptor.Collect(null));
        PegRule nested = Capture("[" + Repeat(upper | !P("]") + 1, 0) + "]", ReplaceCaptor.Substitute(null));
        PegRule kept = Capture("<b>", ReplaceCaptor.Keep(null));
        // The single-character fallback must stay last, or it would read "<" and leave the b of
        // "<b>" to be raised.
        PegRule part = collected | nested | kept | upper | Capture("-", ReplaceCaptor.Remove(null)) | 1;
        StringBuilder result = new();
        Capture(Capture(Repeat(part, 0), ReplaceCaptor.Substitute(null)), ReplaceCaptor.PassThrough())
            .Pattern.Match(text)!.ProcessCapture(ReplaceCaptor.CreateSink(result));
        Assert.Equal(expected, result.ToString());
    }

    [Fact]
    public void DeepTextsNeedNoDeepCallStack()
    {
        // One call per nesting level could overflow the stack at this depth, which ends the whole
        // test process instead of failing one test.
        const int Depth = 100_000;
        PegRuleProxy brackets = Proxy();
        brackets.To(Capture("(" + (brackets | P()) + ")", ReplaceCaptor.Substitute(null)));
        StringBuilder result = new();
        string text = new string('(', Depth) + new string(')', Depth);
        Capture(brackets, ReplaceCaptor.PassThrough()).Pattern.Match(text)!.ProcessCapture(ReplaceCaptor.CreateSink(result));
        Assert.Equal(text, result.ToString());
    }

    /// <summary>
    /// The rule must match, otherwise the null result throws here.
    /// </summary>
    private static void Process(PegRule rule, string text) => rule.Pattern.Match(text)!.ProcessCapture(null);

    /// <summary>Writes down what it sees: name, text, environment, and the value it gave itself.</summary>
    private PegDelegateCaptor Note(string name) => new(
        state =>
        {
            // Runs before the inner captors; the returned name is their environment and also comes
            // back as value in the second callback.
            _log.Append($"{name}<{state.Capture},{state.Environment}> ");
            return name;
        },
        (state, value) => _log.Append($"{name}>{state.Capture},{state.Environment}={value} "));
}
