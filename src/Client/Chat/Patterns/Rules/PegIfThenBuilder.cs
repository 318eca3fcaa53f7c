namespace Client.Chat.Patterns.Rules;

/// <summary>A condition and what has to follow it; what holds without it comes next.</summary>
public readonly struct PegIfThenBuilder(PegPattern condition, PegPattern then)
{
    public PegRule Else(PegRule rule) => PegPatterns.If(condition, then, rule);

    public PegRule Else() => Else(PegPatterns.Empty());
}
