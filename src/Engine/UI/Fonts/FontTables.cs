/*
 * Finds the tables of a font held in memory and checks them before they are used. Read walks the
 * 16-byte entries behind the header, and IsSound compares each stored checksum with what Sum
 * computes. One damaged table rejects the whole font, even a table that isn't needed. The result
 * holds places in the file, not bytes.
 */
using System.Buffers.Binary;
using System.Text;

namespace Engine.UI.Fonts;

/// <summary>The tables of a font file, each of which has a checksum.</summary>
internal static class FontTables
{
    private const int HeaderLength = 12, EntryLength = 16;

    private static readonly string[] Needed = ["cmap", "head", "hhea", "hmtx", "maxp"];

    /// <summary>Where the one number stands in the table "head" that was added after its checksum, by most programs.</summary>
    private const int LateNumber = 8;

    /// <summary>Where the tables lie, by name. All that a font needs are among them.</summary>
    /// <exception cref="InvalidDataException">Something is damaged or missing.</exception>
    public static Dictionary<string, (int Start, int Length)> Read(ReadOnlySpan<byte> file, int offset)
    {
        // Subtracting on the right keeps a large offset from overflowing; a file under 12 bytes
        // fails at any offset.
        if (offset < 0 || offset > file.Length - HeaderLength)
            throw new InvalidDataException("this is no TrueType font");
        int count = BinaryPrimitives.ReadUInt16BigEndian(file[(offset + 4)..]);
        ReadOnlySpan<byte> entries = file[(offset + HeaderLength)..];
        if (entries.Length < count * EntryLength)
            throw new InvalidDataException("the font is cut");
        Dictionary<string, (int Start, int Length)> found = [];
        for (; count > 0; count--, entries = entries[EntryLength..])
        {
            string name = Encoding.Latin1.GetString(entries[..4]);
            uint sum = BinaryPrimitives.ReadUInt32BigEndian(entries[4..]);
            uint start = BinaryPrimitives.ReadUInt32BigEndian(entries[8..]), length = BinaryPrimitives.ReadUInt32BigEndian(entries[12..]);
            // Starts count from the beginning of the file, not from offset. Added as 32-bit
            // numbers they could wrap round and pass; once the range fits, both casts to int lose
            // nothing.
            if ((ulong)start + length > (ulong)file.Length || !IsSound(name, file.Slice((int)start, (int)length), sum))
                throw new InvalidDataException($"the font's table \"{name}\" is damaged");
            // Of two entries with the same name, the first counts.
            found.TryAdd(name, ((int)start, (int)length));
        }
        bool hasOutlines = found.ContainsKey("glyf") ? found.ContainsKey("loca") : found.ContainsKey("CFF ");
        if (!hasOutlines || !Array.TrueForAll(Needed, found.ContainsKey))
            throw new InvalidDataException("the font lacks a table");
        return found;
    }

    private static bool IsSound(string name, ReadOnlySpan<byte> table, uint sum)
    {
        uint actual = Sum(table);
        // The stored checksum counts that number as 0, so it is taken out of the sum before
        // comparing.
        return actual == sum
            || (name == "head" && table.Length >= LateNumber + 4 && actual - BinaryPrimitives.ReadUInt32BigEndian(table[LateNumber..]) == sum);
    }

    private static uint Sum(ReadOnlySpan<byte> table)
    {
        uint sum = 0;
        for (; table.Length >= 4; table = table[4..])
            sum += BinaryPrimitives.ReadUInt32BigEndian(table);
        // The last one to three bytes count as if zeros followed: 01 02 adds 0x01020000.
        for (int i = 0; i < table.Length; i++)
            sum += (uint)table[i] << (24 - 8 * i);
        return sum;
    }
}
