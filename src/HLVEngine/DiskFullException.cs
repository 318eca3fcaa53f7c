namespace HLVEngine;

/// <summary>There is no room for a file.</summary>
public sealed class DiskFullException(string message) : IOException(message)
{
    private const int DiskFullOnWindows = unchecked((int)0x80070070), NoSpaceLeft = 28, QuotaExceeded = 122; // the last two on Linux

    /// <summary>Whether an error says so, also one of the system's own.</summary>
    public static bool IsBehind(Exception? error)
        => error is DiskFullException or IOException { HResult: DiskFullOnWindows or NoSpaceLeft or QuotaExceeded }
            || (error is not null && IsBehind(error.InnerException));
}
