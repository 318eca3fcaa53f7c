using System.Buffers.Binary;
using System.IO.Hashing;

namespace HLVEngine.Patcher;

/// <summary>Reads 7z files, which come from outside: no number in them can take much time or memory before it has proved true.</summary>
internal static class SevenZipReader
{
    private const int StartSize = 32;

    private const long MostHeader = 64 << 20; // bytes

    /// <summary>Bytes that come out of one, on the average of a whole archive. Real updates stay far below, and small ones have <see cref="Allowance"/>.</summary>
    private const int MostExpansion = 100;

    private const long Allowance = 32 << 20; // bytes

    private static ReadOnlySpan<byte> Signature => [(byte)'7', (byte)'z', 0xBC, 0xAF, 0x27, 0x1C];

    /// <summary>Bytes that an archive may hold.</summary>
    /// <param name="packed">Its own.</param>
    public static long FindLimit(long packed) => Allowance + packed * MostExpansion;

    /// <summary>Hands over the name and the content of each file that isn't empty.</summary>
    /// <exception cref="InvalidDataException">The archive is damaged, or of a kind that no update has.</exception>
    /// <remarks>Damaged blocks may also end in exceptions of their decoder.</remarks>
    public static void Read(Stream archive, Action<string, Stream> take)
    {
        foreach (SevenZipBlock block in ReadHeader(archive).Blocks)
        {
            using Stream content = Open(archive, block);
            foreach (SevenZipFile file in block.Files)
            {
                using SevenZipContent part = new(content, file.Size, file.Checksum);
                take(file.Name, part);
                part.Finish();
            }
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
        if (block.Start > archive.Length - StartSize - block.PackedSize || block.Size > FindLimit(block.PackedSize))
            throw new InvalidDataException("the archive is cut, or names wild lengths");
        archive.Position = StartSize + block.Start;
        return block.Open(archive);
    }

    private static byte[] Take(Stream content, long size, uint? checksum)
    {
        using SevenZipContent part = new(content, size, checksum);
        byte[] taken = GC.AllocateUninitializedArray<byte>((int)size);
        part.ReadExactly(taken);
        part.Finish();
        return taken;
    }
}
