namespace Client.Chat.Patterns.Rules;

/// <summary>The words with which grammars are written, beside the operators of <see cref="PegRule"/>.</summary>
public static class ChatPegGrammar
{
    /// <summary>Matches everywhere and reads nothing.</summary>
    public static PegRule P() => PegPatterns.Empty();

    /// <summary>Makes a rule of a text, a number of characters or a pattern.</summary>
    public static PegRule P(PegRule rule) => rule;

    /// <summary>One character from a first to a last one.</summary>
    public static PegRule Range(char from, char to) => PegPatterns.Range(from, to);

    /// <summary>One of some characters.</summary>
    public static PegRule Set(string chars) => PegPatterns.Set(chars);

    public static PegRule Callback(PegMatchCallback callback) => PegPatterns.Callback(callback);

    public static PegIfBuilder If(PegRule condition) => new(condition);

    /// <summary>A rule whose match a judge may refuse.</summary>
    public static PegRule MatchTime(PegRule rule, IMatchTimeJudger judger) => PegPatterns.MatchTime(rule, judger);

    /// <inheritdoc cref="MatchTime(PegRule, IMatchTimeJudger)"/>
    public static PegRule MatchTime(PegRule rule, PegJudgeFunction judge) => MatchTime(rule, new PegDelegateJudger(judge));

    /// <inheritdoc cref="MatchTime(PegRule, IMatchTimeJudger)"/>
    public static PegRule MatchTime(PegRule rule, ICaptor captor, IMatchTimeJudger judger) => PegPatterns.MatchTime(rule, captor, judger);

    /// <inheritdoc cref="MatchTime(PegRule, IMatchTimeJudger)"/>
    public static PegRule MatchTime(PegRule rule, PegOpenFunction open, PegJudgeFunction judge) => MatchTime(rule, open, null, judge);

    /// <inheritdoc cref="MatchTime(PegRule, IMatchTimeJudger)"/>
    public static PegRule MatchTime(PegRule rule, PegOpenFunction open, PegCloseFunction? close, PegJudgeFunction judge)
        => MatchTime(rule, new PegDelegateCaptor(open, close), new PegDelegateJudger(judge));

    public static PegRuleProxy Proxy() => new(PegPatterns.Proxy());

    public static PegPattern[] Join(PegPattern[] first, PegPattern[] second) => [.. first, .. second];

    public static PegPattern[] Join(PegPattern[] first, PegPattern second) => [.. first, second];

    public static PegPattern[] Join(PegPattern first, PegPattern[] second) => [first, .. second];
}
