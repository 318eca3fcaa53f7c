using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace HLVEngine.Patcher;

/// <summary>Reads the header of a 7z file: blocks that are compressed as one, and the files in them.</summary>
/// <remarks>
/// Whatever is counted takes room in the header, so no count can ask for more memory than the header has bytes. SharpCompress,
/// which unpacks the blocks, believes every count: a few damaged bytes of an update would fill the memory.
/// </remarks>
/// <param name="bytes">The header itself, or what says where the compressed header lies.</param>
internal sealed class SevenZipHeader(byte[] bytes)
{
    // What stands at the start of a part.
    private const int CompressedMark = 0x17, HeaderMark = 1, StreamsMark = 4, FilesMark = 5;
    private const int PackedMark = 6, UnpackedMark = 7, PartsMark = 8, SizesMark = 9, ChecksumsMark = 10, BlocksMark = 11, BlockSizesMark = 12, CountsMark = 13;
    private const int EmptyMark = 14, NamesMark = 17;

    /// <summary>Also blocks. Each takes memory before its content is looked at, and no update of ours has so many.</summary>
    private const int MostFiles = 200_000;

    private int _at;

    /// <summary>Whether the header proper lies in the first block.</summary>
    public bool IsCompressed { get; private set; }

    public List<SevenZipBlock> Blocks { get; } = [];

    /// <exception cref="InvalidDataException">The header is damaged, or of a kind that no update has.</exception>
    public void Read()
    {
        int mark = Byte();
        IsCompressed = mark == CompressedMark;
        Require(IsCompressed || mark == HeaderMark);
        if (!IsCompressed && !Follows(StreamsMark))
            return; // an archive without content
        ReadStreams();
        if (!IsCompressed && Follows(FilesMark))
            ReadFiles();
    }

    private static void Require(bool condition)
    {
        if (!condition)
            throw new InvalidDataException("the archive's header is damaged or of an unknown kind");
    }

    private void ReadStreams()
    {
        long start = 0;
        List<long> packed = [];
        if (Follows(PackedMark))
        {
            start = Number();
            int count = Items();
            if (Follows(SizesMark))
                packed = Numbers(count);
            if (Follows(ChecksumsMark))
                ReadChecksums(count);
            Require(Byte() == 0);
        }
        if (Follows(UnpackedMark))
            ReadBlocks(start, packed);
        if (Follows(PartsMark))
            ReadParts();
        else
            Blocks.ForEach(static block => block.Files.Add(new(block.Size, block.Checksum)));
        Require(Byte() == 0);
    }

    private void ReadBlocks(long start, List<long> packed)
    {
        Require(Byte() == BlocksMark);
        int count = Items();
        Require(Byte() == 0 && packed.Count == count);
        for (int i = 0; i < count; i++)
        {
            Require(Number() == 1); // way to compress it
            int kind = Byte();
            Require((kind & 0xD0) == 0);
            byte[] method = Bytes(kind & 15).ToArray();
            byte[] properties = (kind & 0x20) != 0 ? Bytes(Count()).ToArray() : [];
            Blocks.Add(new(method, properties, start, packed[i]));
            start += packed[i];
            Require(start >= 0);
        }
        Require(Byte() == BlockSizesMark);
        foreach (SevenZipBlock block in Blocks)
            block.Size = Number();
        if (Follows(ChecksumsMark))
        {
            uint?[] checksums = ReadChecksums(count);
            for (int i = 0; i < count; i++)
                Blocks[i].Checksum = checksums[i];
        }
        Require(Byte() == 0);
    }

    /// <summary>How the content of each block falls into files.</summary>
    private void ReadParts()
    {
        int[] counts = [.. Blocks.Select(static _ => 1)];
        if (Follows(CountsMark))
            counts = [.. Blocks.Select(_ => Count())];
        bool hasSizes = Follows(SizesMark);
        long files = 0;
        for (int i = 0; i < counts.Length; i++)
        {
            long left = Blocks[i].Size;
            Require((files += counts[i]) <= MostFiles);
            for (int number = 1; number <= counts[i]; number++)
            {
                Require(number == counts[i] || hasSizes);
                long size = number == counts[i] ? left : Number();
                Blocks[i].Files.Add(new(size, counts[i] == 1 ? Blocks[i].Checksum : null));
                left -= size;
                Require(left >= 0);
            }
        }
        if (Follows(ChecksumsMark))
        {
            SevenZipFile[] unknown = [.. Blocks.SelectMany(static block => block.Files).Where(static file => file.Checksum is null)];
            uint?[] checksums = ReadChecksums(unknown.Length);
            for (int i = 0; i < unknown.Length; i++)
                unknown[i].Checksum = checksums[i];
        }
        Require(Byte() == 0);
    }

    private void ReadFiles()
    {
        int count = Items();
        string[] names = [];
        bool[] isEmpty = new bool[count]; // folders and files without content, which lie in no block
        for (int mark; (mark = Byte()) != 0;)
        {
            int end = Count() + _at;
            if (mark == EmptyMark)
                isEmpty = Bits(count);
            else if (mark == NamesMark)
            {
                Require(Byte() == 0);
                names = Encoding.Unicode.GetString(bytes.AsSpan(_at..end)).Split('\0', count + 2);
            }
            _at = end;
        }
        SevenZipFile[] files = [.. Blocks.SelectMany(static block => block.Files)];
        Require(names.Length == count + 1 && isEmpty.Count(static empty => !empty) == files.Length);
        for (int name = 0, file = 0; name < count; name++)
        {
            if (!isEmpty[name])
                files[file++].Name = names[name];
        }
    }

    private uint?[] ReadChecksums(int count)
    {
        bool[] isKnown = Byte() == 0 ? Bits(count) : [.. Enumerable.Repeat(true, count)];
        return [.. isKnown.Select(known => known ? BinaryPrimitives.ReadUInt32LittleEndian(Bytes(sizeof(uint))) : (uint?)null)];
    }

    private bool Follows(int mark)
    {
        bool follows = _at < bytes.Length && bytes[_at] == mark;
        _at += follows ? 1 : 0;
        return follows;
    }

    private int Byte() => Bytes(1)[0];

    private ReadOnlySpan<byte> Bytes(int count)
    {
        Require(count <= bytes.Length - _at);
        _at += count;
        return bytes.AsSpan(_at - count, count);
    }

    private bool[] Bits(int count)
    {
        byte[] set = Bytes((count + 7) / 8).ToArray();
        return [.. Enumerable.Range(0, count).Select(i => (set[i / 8] & 0x80 >> i % 8) != 0)];
    }

    private List<long> Numbers(int count)
    {
        List<long> numbers = [];
        for (; count > 0; count--)
            numbers.Add(Number());
        return numbers;
    }

    private int Items()
    {
        int count = Count();
        Require(count <= MostFiles);
        return count;
    }

    private int Count()
    {
        long count = Number();
        Require(count <= bytes.Length - _at);
        return (int)count;
    }

    /// <summary>The first byte has a bit for each byte that follows, and then the highest bits of the number.</summary>
    private long Number()
    {
        int first = Byte(), more = BitOperations.LeadingZeroCount((uint)(byte)~first) - 24;
        ulong number = 0;
        foreach ((int i, byte part) in Bytes(more).ToArray().Index())
            number |= (ulong)part << i * 8;
        if (more < 7)
            number |= (ulong)(first & (0x7F >> more)) << more * 8;
        Require(number <= long.MaxValue);
        return (long)number;
    }
}
