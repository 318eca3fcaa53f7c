namespace Client.Sdk;

/// <summary>Tells how much room the disk has.</summary>
public static class AndroidStorageHelper
{
    /// <summary>Bytes that are free where a folder lies; -1 when nobody knows.</summary>
    public static long GetAvailableBytes(string path)
    {
        try
        {
            return new DriveInfo(Path.GetFullPath(path)).AvailableFreeSpace;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return -1;
        }
    }

    /// <summary>False only when it is known that the room won't do.</summary>
    public static bool HasEnoughSpace(string path, ulong wanted) => GetAvailableBytes(path) is var free && (free < 0 || (ulong)free >= wanted);
}
