namespace Client.Chat.Patterns;

/// <summary>What captors and judges see while they run.</summary>
public interface ICaptorState
{
    /// <summary>The captured text.</summary>
    PegTextSlice Capture { get; }

    /// <summary>What the captor of the text around this one gave at its beginning; none outside all others.</summary>
    object? Environment { get; }

    /// <summary>What the caller passed.</summary>
    object? ProcessParam { get; }

    /// <summary>How many patterns are being matched inside each other. Only while matching.</summary>
    int StackDepth { get; }

    /// <summary>Puts a pattern in the place of a <see cref="PegPatterns.Dynamic"/> one for the rest of the match. Only while matching.</summary>
    void SetMatchTimeDynamicPattern(PegPattern placeholder, PegPattern pattern);
}
