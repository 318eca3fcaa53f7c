using System.Buffers.Binary;
using SharpCompress.Compressors.LZMA;

namespace HLVEngine.Patcher;

/// <summary>Files that a 7z file compresses as one.</summary>
/// <param name="method">How, by the format's own numbers.</param>
/// <param name="properties">What that way needs to know.</param>
/// <param name="start">From the end of the archive's first 32 bytes.</param>
/// <param name="packedSize">Its length in the archive.</param>
internal sealed class SevenZipBlock(byte[] method, byte[] properties, long start, long packedSize)
{
    /// <summary>Bytes that a decoder looks back at. The strongest usual setting takes a quarter of that.</summary>
    private const uint LargestWindow = 256 << 20;

    public long Start { get; } = start;

    public long PackedSize { get; } = packedSize;

    public long Size { get; set; }

    public uint? Checksum { get; set; }

    /// <summary>In the order in which they lie there.</summary>
    public List<SevenZipFile> Files { get; } = [];

    /// <summary>The content, once the archive stands at the block's start.</summary>
    /// <exception cref="InvalidDataException">It takes another decoder, or too much memory.</exception>
    public Stream Open(Stream archive)
    {
        long window = (method, properties) switch
        {
            ([3, 1, 1], { Length: 5 }) => BinaryPrimitives.ReadUInt32LittleEndian(properties.AsSpan(1)),
            ([0x21], [<= 40 and byte size]) => (2L | size & 1) << size / 2 + 11,
            _ => throw new InvalidDataException("the archive is compressed in an unknown way"),
        };
        if (window > LargestWindow)
            throw new InvalidDataException($"unpacking the archive takes {window} bytes of memory");
        return LzmaStream.Create(properties, archive, PackedSize, Size, leaveOpen: true);
    }
}
