namespace Client.Chat.Patterns;

/// <summary>A parsing expression of a grammar (PEG), made by <see cref="PegPatterns"/>. Any number of matches may use it, at any place.</summary>
/// <remarks>
/// A terminal pattern reads the text itself; so does one made only of such. Any other names its children one after the
/// other: a match walks them and tells the pattern how each one went.
/// </remarks>
public abstract class PegPattern
{
    /// <summary>Says that a match has to walk the pattern after all, since somebody wants to see its parts.</summary>
    internal const int HasCaptors = -2;

    private ICaptor? _captor;
    private IMatchTimeJudger? _judger;

    private protected PegPattern(PegStart start, PegPatternStyle style, bool isTerminal) => (Start, Style, IsTerminal) = (start, style, isTerminal);

    internal PegStart Start { get; }

    internal PegPatternStyle Style { get; }

    /// <summary>Whether the pattern reads the text itself, by <see cref="MatchTerminal"/>.</summary>
    internal bool IsTerminal { get; }

    public bool IsDynamic => Style == PegPatternStyle.Dynamic;

    public ICaptor? GetCaptor() => _captor;

    /// <summary>Names who sees the texts that this pattern matches.</summary>
    public void SetCaptor(ICaptor? captor) => _captor = captor;

    public IMatchTimeJudger? GetJudger() => _judger;

    /// <summary>Names who may refuse a match; only patterns made by <see cref="PegPatterns.MatchTime(PegPattern, IMatchTimeJudger?)"/> ask.</summary>
    public void SetJudger(IMatchTimeJudger? judger) => _judger = judger;

    /// <summary>Matches the beginning of a text; none when it doesn't match.</summary>
    public IMatchResult? Match(string subject, object? processParam = null)
        => PegPatterns.Match(this, PegArgCheck.NotNull(subject, 1), processParam);

    /// <summary>The position after what the pattern reads at a position; -1, or <see cref="HasCaptors"/>.</summary>
    internal abstract int MatchTerminal(string subject, int position);

    /// <summary>The index of the first child.</summary>
    /// <param name="isTail">Whether that child's result will be the pattern's own.</param>
    internal virtual int FirstChild(out bool isTail) => throw HasNoChildren();

    internal virtual PegPattern ChildAt(int index) => throw HasNoChildren();

    /// <summary>The index of the next child, or -1 when the pattern is finished.</summary>
    /// <param name="index">The child that was tried last.</param>
    /// <param name="lastMatched">Whether that one matched.</param>
    /// <param name="matched">Whether the finished pattern has matched.</param>
    /// <param name="isTail">Whether the next child's result will be the pattern's own.</param>
    internal virtual int NextChild(int index, bool lastMatched, out bool matched, out bool isTail) => throw HasNoChildren();

    private static PegException HasNoChildren() => new("should not call this function");
}
