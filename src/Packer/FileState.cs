using System.Runtime.InteropServices;

namespace Packer;

/// <summary>Tells whether a file has been changed or replaced since, without reading it.</summary>
/// <remarks>
/// Its size and the time of its last change aren't enough: whoever copies or unpacks a file often keeps that time, and a checkout
/// writes many files at once. The time at which the system last touched it can't be set, and its number is its own.
/// </remarks>
internal static partial class FileState
{
    private const int FromWorkingFolder = -100;
    private const uint NumberAndTouch = 0x180;

    public static string Of(FileInfo file) => file.Exists ? $"{file.Length} {file.LastWriteTimeUtc.Ticks} {TouchOf(file)}" : "missing";

    private static string TouchOf(FileInfo file)
        => OperatingSystem.IsLinux() && ReadStatus(FromWorkingFolder, file.FullName, 0, NumberAndTouch, out Status status) == 0
            ? $"{status.Touched}.{status.TouchedNanoseconds} {status.Number}"
            : $"{file.CreationTimeUtc.Ticks}";

    [LibraryImport("libc", EntryPoint = "statx", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int ReadStatus(int folder, string path, int flags, uint wanted, out Status status);

    /// <summary>The parts of the system's answer that matter here; it has the same layout on every processor.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 256)]
    private struct Status
    {
        [FieldOffset(32)]
        public ulong Number;

        [FieldOffset(96)]
        public long Touched; // seconds

        [FieldOffset(104)]
        public uint TouchedNanoseconds;
    }
}
