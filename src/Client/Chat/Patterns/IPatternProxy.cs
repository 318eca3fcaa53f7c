namespace Client.Chat.Patterns;

/// <summary>Stands for a pattern that isn't made yet, so that rules can contain themselves.</summary>
public interface IPatternProxy
{
    /// <summary>The pattern it stands for; must be set before a match.</summary>
    PegPattern? To { get; set; }

    /// <summary>The pattern to use in its place.</summary>
    PegPattern From { get; }
}
