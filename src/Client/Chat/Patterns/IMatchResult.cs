namespace Client.Chat.Patterns;

/// <summary>The beginning of a text that a pattern has matched.</summary>
public interface IMatchResult
{
    /// <summary>Where the matched beginning ends.</summary>
    int EndPosition { get; }

    /// <summary>Shows all captured texts to their captors, anew at each call.</summary>
    void ProcessCapture(object? processParam);
}
