using System.Buffers.Binary;
using System.Runtime.InteropServices;
using static StbTrueTypeSharp.StbTrueType;

namespace Engine.UI.Fonts;

/// <summary>Opens a font file for the outline reader and keeps it within the file.</summary>
/// <remarks>The reader follows every number that it finds, also out of the memory, which would end the program. Checksums don't help when they were made of wrong numbers.</remarks>
internal sealed unsafe class FontOutlines
{
    /// <summary>Zeros after the file. Numbers of 16 bits lead the reader out of it by less than this, so that only larger ones need a check.</summary>
    private const int Margin = 1 << 20;

    /// <summary>A character may be put together from others; one that contains itself never ends.</summary>
    private const int MostParts = 100;

    private readonly byte[] _data; // pinned: the reader holds its address
    private readonly int _length;

    private FontOutlines(byte[] data, int length, int offset, Dictionary<string, (int Start, int Length)> tables)
    {
        _data = data;
        _length = length;
        byte* start = (byte*)Marshal.UnsafeAddrOfPinnedArrayElement(data, 0);
        Info = new()
        {
            data = start,
            fontstart = offset,
            head = tables["head"].Start,
            hhea = tables["hhea"].Start,
            hmtx = tables["hmtx"].Start,
            loca = tables.GetValueOrDefault("loca").Start,
            glyf = tables.GetValueOrDefault("glyf").Start,
            numGlyphs = ReadUInt16(tables["maxp"].Start + 4),
            index_map = FindCharacterMap(tables["cmap"].Start),
            indexToLocFormat = ReadUInt16(tables["head"].Start + 50),
            svg = -1,
        };
        if (ReadUInt16(Info.head + 18) == 0)
            throw new InvalidDataException("the font's characters have no size");
        if (!tables.ContainsKey("glyf"))
            OpenCompactOutlines(Info, start + tables["CFF "].Start, tables["CFF "].Length);
    }

    public stbtt_fontinfo Info { get; }

    /// <exception cref="InvalidDataException">This is no font, or a damaged one.</exception>
    public static FontOutlines Read(ReadOnlySpan<byte> file)
    {
        byte[] data = Allocate(file.Length);
        file.CopyTo(data);
        return Open(data, file.Length);
    }

    /// <inheritdoc cref="Read(ReadOnlySpan{byte})"/>
    public static FontOutlines Read(Stream file)
    {
        int length = checked((int)file.Length);
        byte[] data = Allocate(length);
        file.ReadExactly(data, 0, length);
        return Open(data, length);
    }

    /// <summary>Whether an outline and all that it is made of lie in the file, and it has an end.</summary>
    public bool IsSound(int glyph)
    {
        int partsLeft = MostParts;
        return Info.cff.size != 0 || IsSound(glyph, ref partsLeft);
    }

    private static byte[] Allocate(int length) => GC.AllocateArray<byte>(length + Margin, pinned: true);

    private static FontOutlines Open(byte[] data, int length)
    {
        int offset;
        fixed (byte* start = data)
            offset = stbtt_GetFontOffsetForIndex(start, 0);
        return new(data, length, offset, FontTables.Read(data.AsSpan(0, length), offset));
    }

    private bool IsSound(int glyph, ref int partsLeft)
    {
        int position = stbtt__GetGlyfOffset(Info, glyph);
        if (--partsLeft < 0 || position > _length)
            return false;
        if (position < 0 || ReadInt16(position) >= 0)
            return true; // it is empty, or has lines of its own
        position += 10;
        int flags;
        do
        {
            flags = ReadUInt16(position);
            if (!IsSound(ReadUInt16(position + 2), ref partsLeft))
                return false;
            position += 4
                + ((flags & 0x2) == 0 ? 0 : (flags & 0x1) != 0 ? 4 : 2) // where the part stands
                + ((flags & 0x8) != 0 ? 2 : (flags & 0x40) != 0 ? 4 : (flags & 0x80) != 0 ? 8 : 0); // how it is turned
        }
        while ((flags & 0x20) != 0);
        return true;
    }

    /// <summary>Finds the table with the outlines of Unicode characters.</summary>
    private int FindCharacterMap(int maps)
    {
        long found = CharacterMap.FindUnicode(_data.AsSpan(maps));
        if (found == 0)
            throw new InvalidDataException("the font has no Unicode characters");
        found += maps;
        bool hasLongGroups = found < _length && ReadUInt16((int)found) is 12 or 13;
        if (found >= _length || (hasLongGroups && found + 16 + ReadUInt32((int)found + 12) * 12L > _length))
            throw new InvalidDataException("the font's list of characters is damaged");
        return (int)found;
    }

    /// <remarks>The reader could do this itself, but takes the table for much longer than it is.</remarks>
    private static void OpenCompactOutlines(stbtt_fontinfo info, byte* table, int length)
    {
        const int CharStrings = 17, CharStringType = 0x106, FontDicts = 0x124, FontDictSelect = 0x125;
        stbtt__buf file = info.cff = stbtt__new_buf(table, (ulong)length);
        stbtt__buf_skip(&file, 2);
        stbtt__buf_seek(&file, stbtt__buf_get8(&file));
        stbtt__cff_get_index(&file); // names
        stbtt__buf settings = stbtt__cff_index_get(stbtt__cff_get_index(&file), 0);
        stbtt__cff_get_index(&file); // texts
        info.gsubrs = stbtt__cff_get_index(&file);
        info.subrs = stbtt__get_subrs(file, settings);
        uint outlines = 0, type = 2, dicts = 0, select = 0;
        stbtt__dict_get_ints(&settings, CharStrings, 1, &outlines);
        stbtt__dict_get_ints(&settings, CharStringType, 1, &type);
        stbtt__dict_get_ints(&settings, FontDicts, 1, &dicts);
        stbtt__dict_get_ints(&settings, FontDictSelect, 1, &select);
        if (outlines == 0 || type != 2 || (dicts != 0 && select == 0))
            throw new InvalidDataException("the font's outlines are of an unknown kind");
        if (dicts != 0)
        {
            stbtt__buf_seek(&file, (int)dicts);
            info.fontdicts = stbtt__cff_get_index(&file);
            info.fdselect = stbtt__buf_range(&file, (int)select, length - (int)select);
        }
        stbtt__buf_seek(&file, (int)outlines);
        info.charstrings = stbtt__cff_get_index(&file);
        if (info.charstrings.size == 0)
            throw new InvalidDataException("the font's outlines lie outside of it");
    }

    private short ReadInt16(int position) => BinaryPrimitives.ReadInt16BigEndian(_data.AsSpan(position));

    private ushort ReadUInt16(int position) => BinaryPrimitives.ReadUInt16BigEndian(_data.AsSpan(position));

    private uint ReadUInt32(int position) => BinaryPrimitives.ReadUInt32BigEndian(_data.AsSpan(position));
}
