/*
 * Checks that fonts are read without trusting their contents, that letters a font lacks are found
 * elsewhere, and that the glyph texture isn't emptied over and over. Damaged input comes from two
 * sources: ReadFile gives a fresh copy of the engine's embedded font, and MakeFile builds a small
 * TrueType file from lists of words, with the letter map from MapOf and the outlines from Square.
 */
using System.Buffers.Binary;
using System.Text;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Engine.Tests.UI;

public sealed class FontFileTests
{
    [Fact]
    public void FontWithAFlippedBitIsRefused()
    {
        byte[] file = ReadFile();
        // The untouched file must load first; else the refusals below would prove nothing.
        Assert.True(Font.FromFile(file).HasCharacter('中'));

        // Tries about 40 places spread over the file. The second flip restores the bit, so each
        // attempt has a single fault.
        for (int position = 200; position < file.Length; position += file.Length / 40)
        {
            file[position] ^= 4;
            Assert.Throws<InvalidDataException>(() => Font.FromFile(file));
            file[position] ^= 4;
        }
        Assert.Throws<InvalidDataException>(() => Font.FromFile(file.AsSpan(0, file.Length / 2)));
    }

    [Fact]
    public void OutlinesThatLeaveTheFileOrNeverEndAreBlankAndCostNoOther()
    {
        // Letters a to f stand for entries 1 to 6. The parts b and c contain each other and never
        // end, while d is made of a and is sound. The last entry merely marks where f ends.
        int[][] outlines = [[], Square(500), PartOf(3), PartOf(2), PartOf(1), Square(500), Square(30000), []]; // the first is for missing characters
        List<int> places = [], glyphs = [];
        foreach (int[] outline in outlines)
        {
            places.AddRange([0, glyphs.Count * 2]);
            glyphs.AddRange(outline);
        }
        // A place takes two words, so index 10 is the upper half of entry 5, the letter e. The
        // same number also ends d, which must still be drawn.
        places[10] = 0x7000; // far behind the end of the file
        Font font = Font.FromFile(MakeFile(MapOf('a', 'f', groups: 1), places, glyphs));
        Assert.Equal([true, false, false, true, false], "abcde".Select(letter => font.TryGetCharacter(letter, out CharacterInfo info) && info.Bounds.Width > 0f));
        int version = font.Version;
        // 30000 units at 1000 to a size make 15,000 pixels at size 500.
        Assert.True(font.TryGetCharacter('f', out CharacterInfo wide, size: 500));
        Assert.Equal((0f, version), (wide.Bounds.Width, font.Version)); // no texture has room for it, so none is emptied
        // The map claims far more groups than the one it holds.
        Assert.Throws<InvalidDataException>(() => Font.FromFile(MakeFile(MapOf('a', 'f', groups: 0x7000_0000), places, glyphs)));

        // The two bytes lie 100 apart, a multiple of four, so they have the same weight in a sum
        // of 32-bit words.
        byte[] compact = ReadFile();
        compact[273] += 0x1F; // where its outlines begin
        compact[173] -= 0x1F; // a letter of its name, which keeps the checksum right
        Assert.Throws<InvalidDataException>(() => Font.FromFile(compact));

        // In TrueType a contour count of -1 marks a glyph put together from others.
        static int[] PartOf(int glyph) => [-1, 0, 0, 0, 0, 3, glyph, 0, 0];
    }

    [Fact]
    public void TextsThatNeedMoreThanTheTextureHoldsDontEmptyItAgainAndAgain()
    {
        ManualTime time = new();
        Font font = new(FontFiles.Regular, bold: null, SystemFonts.Installed, time);
        Request();
        // Taken after the first round, which may itself have emptied the texture.
        int version = font.Version;
        Request();
        Assert.Equal(version, font.Version);
        time.Advance(seconds: 11);
        Request();
        // Once enough time has passed the texture may be emptied again, but one time for the whole
        // round of 400 large glyphs.
        Assert.Equal(version + 1, font.Version);

        void Request()
        {
            for (int size = 401; size <= 500; size++)
                font.RequestCharacters("MW@%", size);
        }
    }

    [Fact]
    public void LettersThatTheFontLacksComeFromTheSystemsFontsAndWhatNobodyHasIsABox()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        byte[] file = Squares('א');
        File.WriteAllBytes(Path.Combine(folder, "sound.ttf"), file);
        // Changed after the sound copy was written, so this one no longer matches its checksum.
        // Neither it nor the cut file may spoil the search.
        file[^3] ^= 1;
        File.WriteAllBytes(Path.Combine(folder, "damaged.ttf"), file);
        File.WriteAllBytes(Path.Combine(folder, "cut.otf"), file.AsSpan(0, 100));
        Font font = new(FontFace.Read(Squares('x'), "small"), bold: null, new([folder, "/missing"]));
        Assert.False(font.HasCharacter('\uD83D')); // half a letter is none
        using (new World())
            font.RequestCharacters("א"); // the search goes on when its world has ended
        using Panel panel = new();
        Text text = panel.Add<Text>(new(600f, 300f), new(300f, 50f));
        (text.Font, text.Content, text.FontSize) = (font, "אב\uE000中", 20);
        panel.Frames();
        Assert.Equal([0f, 0f, 0f], Widths()); // nothing waits for them
        Assert.NotEqual(text.Generator.Vertices[12].Position, text.Generator.Vertices[13].Position); // the engine's own font has it
        float width = text.PreferredWidth;
        InputField field = panel.Add<InputField>(new(600f, 100f), new(100f, 50f));
        Text label = panel.Add<Text>(new(600f, 100f), new(100f, 50f), field.Transform);
        (label.Font, field.TextComponent, field.Text) = (font, label, new('א', 60));
        Assert.InRange(label.Content.Length, 5, 20);

        // The box is waited for because only a finished search can tell that nobody has the
        // letter.
        Eventually.True(() => { panel.Frames(); return Widths()[2] > 0f; });
        // At size 20 the squares of 500 and 300 units are 10 and 6 wide.
        Assert.Equal([10f, 6f, 10f], Widths());
        Assert.NotEqual(width, text.PreferredWidth);
        Assert.Equal(60, label.Content.Length); // the small font's letters have no width
        Directory.Delete(folder, recursive: true);

        static byte[] Squares(char first)
            => MakeFile(MapOf(first, (char)(first + 1), groups: 1), [0, 0, 0, 0, 0, 34, 0, 68], [.. Square(500), .. Square(300)]);

        float[] Widths() => [.. Enumerable.Range(0, 3).Select(i => text.Generator.Vertices[i * 4 + 1].Position.X - text.Generator.Vertices[i * 4].Position.X)];
    }

    /// <summary>
    /// One contour of four points, with 3 as the index of the last. Coordinates are steps from
    /// point to point, first all x and then all y. The 17 words take 34 bytes, hence the places 34
    /// and 68 in Squares.
    /// </summary>
    private static int[] Square(int size) => [1, 0, 0, 0, 0, 3, 0, 0x0101, 0x0101, 0, size, 0, -size, 0, 0, size, 0];

    /// <summary>
    /// Maps first to glyph 1 and the letters up to last to those after it. One group is written
    /// whatever number groups claims.
    /// </summary>
    private static int[] MapOf(char first, char last, int groups) => [0, 1, 3, 10, 0, 12, 12, 0, 0, 28, 0, 0, groups >> 16, groups & 0xFFFF, 0, first, 0, last, 0, 1];

    /// <summary>A TrueType font; all numbers are words of 16 bits.</summary>
    private static byte[] MakeFile(IEnumerable<int> map, IEnumerable<int> places, IEnumerable<int> glyphs)
    {
        int[] head = new int[27], widths = new int[18];
        (head[9], head[25], widths[17]) = (1000, 1, 1); // units in a size, places have 32 bits, one width for all
        (string Name, IEnumerable<int> Words)[] tables =
            [("cmap", map), ("glyf", glyphs), ("head", head), ("hhea", widths), ("hmtx", new int[20]), ("loca", places), ("maxp", [0, 1, places.Count() / 2 - 1])];
        List<byte> file = [0, 1, 0, 0, 0, (byte)tables.Length, 0, 0, 0, 0, 0, 0], content = [];
        foreach ((string name, IEnumerable<int> words) in tables)
        {
            // The extra word keeps an empty table from having no bytes, and padding to four lets
            // the checksum read whole numbers: 70 bytes become 72.
            byte[] table = [.. words.Append(0).SelectMany(word => new[] { (byte)(word >> 8), (byte)word })];
            Array.Resize(ref table, (table.Length + 3) / 4 * 4);
            uint sum = 0;
            for (int i = 0; i < table.Length; i += 4)
                sum += BinaryPrimitives.ReadUInt32BigEndian(table.AsSpan(i));
            file.AddRange(Encoding.Latin1.GetBytes(name));
            // Places count from the start of the file: 12 bytes of header, 16 for each table's
            // entry, then the tables already added.
            foreach (uint number in (uint[])[sum, (uint)(12 + 16 * tables.Length + content.Count), (uint)table.Length])
                file.AddRange([(byte)(number >> 24), (byte)(number >> 16), (byte)(number >> 8), (byte)number]);
            content.AddRange(table);
        }
        return [.. file, .. content];
    }

    private static byte[] ReadFile()
    {
        using Stream stream = typeof(Font).Assembly.GetManifestResourceStream("fonts/sans-regular.otf")!;
        byte[] file = new byte[stream.Length];
        stream.ReadExactly(file);
        return file;
    }
}
