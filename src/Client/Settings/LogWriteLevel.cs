namespace Client.Settings;

/// <summary>How much the log file keeps; each level adds to the one before.</summary>
public enum LogWriteLevel
{
    None = 0,
    Exceptions = 1,
    Errors = 2,
    Warnings = 3,
    All = 4,
}
