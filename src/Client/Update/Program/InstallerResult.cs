namespace Client.Update.Program;

/// <summary>How the way of an installer to its start has ended.</summary>
public enum InstallerResult
{
    Started = 0,
    Failed = 1,
    Cancelled = 2,
    NoSpace = 3,
}
