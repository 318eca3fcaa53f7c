using System.Buffers.Binary;
using System.IO.Hashing;

namespace HLVEngine.Patcher;

/// <summary>Reads 7z files, which come from outside: no number in them can take much time or memory before it has proved true.</summary>
internal static class SevenZipReader
{
    private const int StartSize = 32;

    private const long MostHeader = 64 << 20; // bytes

    /// <summary>More bytes than one can stand for, whatever way a file is compressed.</summary>
    private const long LargestExpansion = 16384;

    private static ReadOnlySpan<byte> Signature => [(byte)'7', (byte)'z', 0xBC, 0xAF, 0x27, 0x1C];

    /// <summary>Gives the name and the content of each file that isn't empty.</summary>
    /// <exception cref="InvalidDataException">The archive is damaged, or of a kind that no update has.</exception>
    /// <remarks>Damaged blocks may also end in exceptions of their decoder.</remarks>
    public static IEnumerable<(string Name, byte[] Content)> Read(Stream archive)
    {
        SevenZipHeader header = ReadHeader(archive);
        foreach (SevenZipBlock block in header.Blocks)
        {
            using Stream content = Open(archive, block);
            foreach (SevenZipFile file in block.Files)
                yield return (file.Name, Take(content, file.Size, file.Checksum));
        }
    }

    private static SevenZipHeader ReadHeader(Stream archive)
    {
        byte[] start = Take(archive, StartSize, null);
        long offset = BinaryPrimitives.ReadInt64LittleEndian(start.AsSpan(12)), size = BinaryPrimitives.ReadInt64LittleEndian(start.AsSpan(20));
        if (!start.AsSpan().StartsWith(Signature) || Crc32.HashToUInt32(start.AsSpan(12)) != BinaryPrimitives.ReadUInt32LittleEndian(start.AsSpan(8))
            || size is <= 0 or > MostHeader || offset < 0 || offset > archive.Length - StartSize - size)
            throw new InvalidDataException("this is no whole 7z file");
        archive.Position = StartSize + offset;
        SevenZipHeader header = new(Take(archive, size, BinaryPrimitives.ReadUInt32LittleEndian(start.AsSpan(28))));
        header.Read();
        if (!header.IsCompressed)
            return header;
        if (header.Blocks is not [{ Size: <= MostHeader } block])
            throw new InvalidDataException("the archive's header is too long");
        using Stream content = Open(archive, block);
        SevenZipHeader whole = new(Take(content, block.Size, block.Checksum));
        whole.Read();
        return whole.IsCompressed ? throw new InvalidDataException("the archive's header is compressed twice") : whole;
    }

    private static Stream Open(Stream archive, SevenZipBlock block)
    {
        if (block.Start > archive.Length - StartSize - block.PackedSize || block.Size / LargestExpansion > block.PackedSize)
            throw new InvalidDataException("the archive is cut, or names wild lengths");
        archive.Position = StartSize + block.Start;
        return block.Open(archive);
    }

    private static byte[] Take(Stream content, long size, uint? checksum)
    {
        if (size > Array.MaxLength)
            throw new InvalidDataException($"a file of {size} bytes is too long");
        byte[] taken = GC.AllocateUninitializedArray<byte>((int)size);
        content.ReadExactly(taken);
        return checksum is null || Crc32.HashToUInt32(taken) == checksum ? taken : throw new InvalidDataException("the archive is damaged");
    }
}
