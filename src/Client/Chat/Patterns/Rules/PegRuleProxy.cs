namespace Client.Chat.Patterns.Rules;

/// <summary>A rule that isn't written yet, so that rules can contain themselves.</summary>
public readonly struct PegRuleProxy(IPatternProxy proxy)
{
    /// <summary>The rule to use in its place.</summary>
    public PegRule From => proxy.From;

    /// <summary>Names the finished rule.</summary>
    public void To(PegRule rule) => proxy.To = rule.Pattern;

    public static implicit operator PegRule(PegRuleProxy proxy) => proxy.From;
}
