namespace Client.Chat.Patterns.Matching;

/// <summary>A pattern that is being matched, and where to go back to when it fails.</summary>
internal struct PegMatchFrame
{
    public PegPattern Pattern;

    public PegPatternStyle Style;

    /// <summary>The child that was tried last; -1 before the first one.</summary>
    public int ChildIndex;

    /// <summary>Where that child began.</summary>
    public int ChildStart;

    /// <summary>The record that this pattern has to complete; -1 when it has none.</summary>
    public int CaptureIndex;

    public int SavedPosition;

    public int SavedCapture;

    public int SavedMatchTimeCount;

    /// <summary>The number under which the result is remembered; 0 when it isn't.</summary>
    public int Run;

    /// <summary>The number under which the end of a row is remembered.</summary>
    public int RowRun;
}
