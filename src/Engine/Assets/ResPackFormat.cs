using System.Runtime.InteropServices;

namespace Engine.Assets;

/// <summary>The layout of a pack of assets: header, entries, their names, then the assets' bytes. Numbers are little-endian.</summary>
internal static class ResPackFormat
{
    public const uint Magic = 0x4B415052; // "RPAK"
    public const int Version = 1;

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    public struct Header
    {
        public uint Magic;
        public int Version;
        public int Count;
        public int NameBytes;
        public long Length; // of the whole pack, so that a cut one shows at once
        public ulong IndexChecksum; // of the entries and the names
    }

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    public struct Entry
    {
        public long Start;
        public int Length;
        public int NameLength; // the names follow each other in the order of the entries
        public ulong Checksum;
    }
}
