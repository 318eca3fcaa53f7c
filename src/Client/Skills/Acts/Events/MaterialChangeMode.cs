namespace Client.Skills.Acts.Events;

/// <summary>What happens to a performer who gets other materials.</summary>
public enum MaterialChangeMode
{
    SwapOnly,

    /// <summary>He also dissolves.</summary>
    SwapAndDeathTick,
}
