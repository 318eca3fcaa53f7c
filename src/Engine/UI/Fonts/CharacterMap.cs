using System.Buffers.Binary;

namespace Engine.UI.Fonts;

/// <summary>The table "cmap" of a font file, which says what characters the font has.</summary>
/// <remarks>Numbers that lead out of the table read as 0, so a damaged one is harmless.</remarks>
internal static class CharacterMap
{
    /// <summary>Where the list of Unicode characters begins in the table; 0 when there is none.</summary>
    public static long FindUnicode(ReadOnlySpan<byte> table)
    {
        const int Unicode = 0, Windows = 3;
        long found = 0;
        for (int entry = 4, end = entry + 8 * ReadUInt16(table, 2); entry < end; entry += 8)
        {
            if (ReadUInt16(table, entry) == Unicode || (ReadUInt16(table, entry) == Windows && ReadUInt16(table, entry + 2) is 1 or 10))
                found = ReadUInt32(table, entry + 4);
        }
        return found;
    }

    /// <summary>The characters that the font has; a few of them may turn out to be missing.</summary>
    public static CharacterRange[] ReadRanges(ReadOnlySpan<byte> table)
    {
        const int Segments = 4, Groups = 12, SharedGroups = 13;
        long start = FindUnicode(table);
        if (start <= 0 || start >= table.Length)
            return [];
        ReadOnlySpan<byte> list = table[(int)start..];
        List<CharacterRange> ranges = [];
        switch (ReadUInt16(list, 0))
        {
            case Segments:
                int length = ReadUInt16(list, 6); // of the list of last characters, which that of the first ones follows
                for (int i = 14; i < 14 + length; i += 2)
                    ranges.Add(new(ReadUInt16(list, i + length + 2), ReadUInt16(list, i)));
                break;
            case Groups or SharedGroups:
                long end = Math.Min(16 + ReadUInt32(list, 12) * 12L, list.Length);
                for (int i = 16; i < end; i += 12)
                    ranges.Add(new((int)ReadUInt32(list, i), (int)ReadUInt32(list, i + 4)));
                break;
        }
        return [.. ranges];
    }

    private static ushort ReadUInt16(ReadOnlySpan<byte> table, int position)
        => position <= table.Length - 2 ? BinaryPrimitives.ReadUInt16BigEndian(table[position..]) : (ushort)0;

    private static uint ReadUInt32(ReadOnlySpan<byte> table, int position)
        => position <= table.Length - 4 ? BinaryPrimitives.ReadUInt32BigEndian(table[position..]) : 0;
}
