namespace Client.Chat.Patterns.Rules;

/// <summary>A condition; its rules follow.</summary>
public readonly struct PegIfBuilder(PegPattern condition)
{
    /// <summary>What has to follow the condition.</summary>
    public PegIfThenBuilder Then(PegRule rule) => new(condition, rule);

    /// <summary>Nothing has to follow the condition.</summary>
    public PegIfThenBuilder Then() => new(condition, PegPatterns.Empty());
}
