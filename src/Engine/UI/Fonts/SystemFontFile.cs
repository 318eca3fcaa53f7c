using System.Buffers.Binary;

namespace Engine.UI.Fonts;

/// <summary>What a font file of the system holds, without its outlines.</summary>
/// <param name="Length">In bytes.</param>
/// <param name="Oddity">How far its look is from plain upright letters without serifs, such as games use.</param>
internal sealed record SystemFontFile(string Path, long Length, int Oddity, CharacterRange[] Characters)
{
    private const int HeaderLength = 12, EntryLength = 16;

    /// <summary>No sound table is larger; it keeps a damaged file from taking the memory.</summary>
    private const uint LongestTable = 1 << 24;

    public bool Has(int codePoint) => Array.Exists(Characters, range => codePoint >= range.First && codePoint <= range.Last);

    /// <returns>None when the file has no outlines of Unicode characters, as those with coloured pictures.</returns>
    public static SystemFontFile? Read(string path)
    {
        using FileStream file = File.OpenRead(path);
        byte[] header = ReadPart(file, 0, HeaderLength + 4);
        uint start = header.AsSpan().StartsWith("ttcf"u8) ? BinaryPrimitives.ReadUInt32BigEndian(header.AsSpan(HeaderLength)) : 0;
        int count = BinaryPrimitives.ReadUInt16BigEndian(ReadPart(file, start, HeaderLength).AsSpan(4));
        byte[] entries = ReadPart(file, start + HeaderLength, (uint)(count * EntryLength));
        if (ReadTable("cmap"u8) is not { } map || (Find("glyf"u8) < 0 && Find("CFF "u8) < 0))
            return null;
        return new(path, file.Length, ReadTable("OS/2"u8) is { Length: >= 64 } look ? OddityOf(look) : 0, CharacterMap.ReadRanges(map));

        int Find(ReadOnlySpan<byte> name)
        {
            for (int i = 0; i < entries.Length; i += EntryLength)
            {
                if (entries.AsSpan(i).StartsWith(name))
                    return i;
            }
            return -1;
        }

        byte[]? ReadTable(ReadOnlySpan<byte> name) => Find(name) is >= 0 and int entry
            ? ReadPart(file, BinaryPrimitives.ReadUInt32BigEndian(entries.AsSpan(entry + 8)), BinaryPrimitives.ReadUInt32BigEndian(entries.AsSpan(entry + 12)))
            : null;
    }

    private static byte[] ReadPart(FileStream file, long start, uint length)
    {
        if (length > LongestTable)
            throw new InvalidDataException("a table is far too long");
        byte[] part = new byte[length];
        file.Position = start;
        file.ReadExactly(part);
        return part;
    }

    /// <param name="look">The table "OS/2".</param>
    private static int OddityOf(ReadOnlySpan<byte> look)
    {
        int weight = BinaryPrimitives.ReadUInt16BigEndian(look[4..]), width = BinaryPrimitives.ReadUInt16BigEndian(look[6..]);
        bool isItalic = (look[63] & 1) != 0, hasSerifs = look[33] is >= 2 and <= 10, isMonospaced = look[35] == 9;
        return Math.Abs(weight - 400) + Math.Abs(width - 5) * 100 + (isItalic ? 300 : 0) + (hasSerifs ? 200 : 0) + (isMonospaced ? 200 : 0);
    }
}
