using Engine.Device;

namespace Client.Sdk;

/// <summary>Tells how much room the disk has.</summary>
public static class AndroidStorageHelper
{
    /// <summary>Bytes that are free where a folder lies or will lie; -1 when nobody knows.</summary>
    public static long GetAvailableBytes(string path) => DeviceInfo.GetFreeSpace(path);

    /// <summary>False only when it is known that the room won't do.</summary>
    public static bool HasEnoughSpace(string path, ulong wanted) => GetAvailableBytes(path) is var free && (free < 0 || (ulong)free >= wanted);
}
