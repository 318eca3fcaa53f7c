using Client.Settings;

namespace Client.Diagnostics;

/// <summary>Decides which log messages reach the log file.</summary>
public static class LogLevelFilter
{
    public static bool Allows(LogWriteLevel writeLevel, LogKind kind) => writeLevel >= kind switch
    {
        LogKind.Exception => LogWriteLevel.Exceptions,
        LogKind.Error or LogKind.Assert => LogWriteLevel.Errors,
        LogKind.Warning => LogWriteLevel.Warnings,
        LogKind.Log => LogWriteLevel.All,
        _ => LogWriteLevel.All + 1,
    };
}
