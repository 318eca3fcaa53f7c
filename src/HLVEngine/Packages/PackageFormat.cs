using System.Runtime.InteropServices;

namespace HLVEngine.Packages;

/// <summary>The layout of a package file: header, data blocks, records sorted by path, then the paths.</summary>
/// <remarks>
/// All numbers are little-endian. The records and paths are used where they lie in the mapped file, so opening a package
/// costs the same whatever it holds.
/// </remarks>
internal static class PackageFormat
{
    public const uint Magic = 0x4B505648; // "HVPK"
    public const int Version = 1;

    /// <summary>The one way of storing blocks: deflated where that saves space, and with a checksum each.</summary>
    public const int Algorithm = 161;

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    public struct Header
    {
        public uint Magic;
        public int Version;
        public int Algorithm;
        public int Count;
        public long IndexStart;
        public int PathBytes;
        public ulong IndexChecksum; // of the records and the paths
    }

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    public struct Record
    {
        public long Start;
        public int StoredLength;
        public int Length; // after inflation; equal to the stored length: not deflated
        public ulong Checksum; // of the stored bytes
        public int PathStart;
        public int PathLength;
    }
}
