/*
 * Turns a text into measured characters and lines for TextGenerator, which calls Run for a size,
 * reads the result and then calls Clear. Run has TextTags cut the text into runs, measures the
 * characters of each run in pixels, then walks them in order to give them their places and end the
 * lines. A character has the same index here as in the text, and lines are ranges of these
 * indices, so tags need entries too. The spans are views of reused lists and hold only until the
 * next Run or Clear.
 */
using System.Runtime.InteropServices;
using Engine.UI.Elements;

namespace Engine.UI.Fonts;

/// <summary>Breaks a text into lines and measures them.</summary>
internal sealed class TextLayout
{
    /// <summary>The character that keeps a square free for a picture.</summary>
    public const char PictureMark = '\uFFFC';

    /// <summary>UTF-16 units that are laid out, tags included; what follows is cut off. That is far more than any screen shows.</summary>
    public const int LongestText = UIMesh.MostVertices / 4;

    private readonly List<TextRun> _runs = [];
    private readonly List<LayoutCharacter> _characters = [];
    private readonly List<LayoutLine> _lines = [];

    /// <summary>One for each UTF-16 unit.</summary>
    public ReadOnlySpan<LayoutCharacter> Characters => CollectionsMarshal.AsSpan(_characters);

    public ReadOnlySpan<LayoutLine> Lines => CollectionsMarshal.AsSpan(_lines);

    /// <summary>Of the longest line.</summary>
    public float Width { get; private set; }

    /// <summary>
    /// Added up from the lines at each call, so it is 0 after Clear, while Width and HasBrokenWords
    /// keep their last values.
    /// </summary>
    public float Height => HeightOf(_lines.Count);

    /// <summary>Whether a word was too long for a line of its own.</summary>
    public bool HasBrokenWords { get; private set; }

    /// <param name="size">In the units of the settings.</param>
    /// <param name="maxWidth">In the units of the settings; 0 for lines without limit.</param>
    public void Run(string text, TextSettings settings, int size, float maxWidth)
    {
        _runs.Clear();
        _characters.Clear();
        _lines.Clear();
        TextTags.Read(text, settings.RichText, settings.FontStyle, _runs);
        // A run that begins beyond the limit gets an end before its start and adds nothing, so
        // later steps go by the count of characters, not by the length of the text.
        _characters.EnsureCapacity(Math.Min(text.Length, LongestText));
        foreach (TextRun run in _runs)
            Measure(text, run with { End = Math.Min(run.End, LongestText) }, settings, size);
        BreakLines(text, settings, size, settings.HorizontalOverflow == HorizontalOverflow.Wrap ? maxWidth * settings.ScaleFactor : 0f);
    }

    public float HeightOf(int lineCount)
    {
        // The last line counts with its height, those before it with their step: two lines of
        // height 20 and step 30 make 30 + 20 = 50.
        float height = 0f;
        for (int i = 0; i < lineCount; i++)
            height += i == lineCount - 1 ? _lines[i].Height : _lines[i].Step;
        return height;
    }

    /// <summary>How many lines fit into a height; the first one always does.</summary>
    public int LinesWithin(float height)
    {
        // With lines of height and step 20 in a height of 50, the second one ends at 40 and the
        // third at 60, which is more than 51, so the result is 2.
        float above = 0f;
        for (int i = 1; i < _lines.Count; i++)
        {
            above += _lines[i - 1].Step;
            if (above + _lines[i].Height > height + 1f) // a pixel may be missing after rounding
                return i;
        }
        return _lines.Count;
    }

    /// <summary>Drops the last text, with what memory it took beyond the usual.</summary>
    public void Clear()
    {
        _runs.Clear();
        _characters.Clear();
        _lines.Clear();
        _runs.GiveBackRoom();
        _characters.GiveBackRoom();
        _lines.GiveBackRoom();
    }

    /// <summary>From where to where the characters of a line are seen.</summary>
    public (float Left, float Right) InkOf(LayoutLine line)
    {
        float left = float.MaxValue, right = float.MinValue;
        foreach (ref readonly LayoutCharacter character in Characters[line.Start..line.End])
        {
            if (character.Glyph.Width == 0)
                continue;
            left = MathF.Min(left, character.X + character.Glyph.X);
            right = MathF.Max(right, character.X + character.Glyph.X + character.Glyph.Width);
        }
        // Without any visible character the bounds are still crossed, and the whole width of the
        // line stands in for them.
        return left < right ? (left, right) : (0f, line.Width);
    }

    /// <summary>How much is empty at the top of the first line and at the bottom of the last one.</summary>
    public (float Above, float Below) EmptyEdges(int lineCount)
    {
        // Needs at least one line. A glyph's Y is its lower edge seen from the baseline: with an
        // ascent of 15, a glyph at Y 0 that is 11 high leaves 4 above it.
        LayoutLine first = _lines[0], last = _lines[lineCount - 1];
        float above = first.Ascent, below = last.Height - last.Ascent;
        foreach (ref readonly LayoutCharacter character in Characters[first.Start..first.End])
        {
            if (character.Glyph.Width > 0)
                above = MathF.Min(above, first.Ascent - character.Glyph.Y - character.Glyph.Height);
        }
        foreach (ref readonly LayoutCharacter character in Characters[last.Start..last.End])
        {
            if (character.Glyph.Width > 0)
                below = MathF.Min(below, last.Height - last.Ascent + character.Glyph.Y + character.Glyph.Foot);
        }
        return (above, below);
    }

    /// <summary>
    /// Never below 1, because a size of 0 marks a tag in LayoutCharacter.
    /// </summary>
    private static int InPixels(int size, float scale) => Math.Clamp((int)MathF.Round(size * scale), 1, OutlineGlyphs.LargestSize);

    /// <summary>
    /// Adds one entry for each unit of the run, with X still 0 until BreakLines sets it. With best
    /// fit, a size tag of 28 in a text of size 14 that is tried at 10 becomes 28 * 10 / 14 = 20.
    /// </summary>
    private void Measure(string text, TextRun run, TextSettings settings, int size)
    {
        // A size tag shrinks and grows together with a text that is fitted to its area.
        int units = run.Size == 0 ? size : settings.BestFit ? run.Size * size / Math.Max(settings.FontSize, 1) : run.Size;
        int pixels = InPixels(units, settings.ScaleFactor);
        // How far a full stop reaches below the baseline; TextGenerator puts the quads without
        // size at that depth.
        int foot = settings.Font!.Find('.', pixels, run.Style) is { Height: > 0 } dot ? -dot.Y : 0;
        for (int i = run.Start; i < run.End; i++)
        {
            Glyph glyph = default;
            if (!run.IsTag)
            {
                // Kerning goes into the advance of the character before, which is the last entry
                // because there is one for each unit. The glyph keeps its own advance.
                if (i > 0 && settings.Font.Kerning(text[i - 1], text[i]) is not 0 and int kerning)
                    _characters[^1] = _characters[^1] with { Advance = _characters[^1].Advance + kerning };
                int codePoint = char.IsHighSurrogate(text[i]) && i + 1 < run.End && char.IsLowSurrogate(text[i + 1])
                    ? char.ConvertToUtf32(text[i], text[i + 1])
                    : text[i];
                // A tab, as wide as four spaces, and a picture's square have only an advance, so
                // they take up room in the line but count as unseen in InkOf and EmptyEdges.
                glyph = text[i] switch
                {
                    '\t' => new(settings.Font.Find(' ', pixels, run.Style).Advance * 4, 0, 0, 0, 0, 0, 0, 0),
                    PictureMark => new(pixels, 0, 0, 0, 0, 0, 0, 0),
                    _ => settings.Font.Find(codePoint, pixels, run.Style),
                };
            }
            _characters.Add(new(glyph, 0f, glyph.Advance, run.IsTag ? 0 : pixels, foot, run.Color));
        }
    }

    /// <summary>
    /// Fills each line as far as it goes and, when a character no longer fits, goes back to the
    /// last allowed break. With a width of 50 and letters and spaces of 10, "abc defg" overflows at
    /// e; the line ends before d, which moves to X 0, and e follows at 10.
    /// </summary>
    private void BreakLines(string text, TextSettings settings, int size, float maxWidth)
    {
        // Writes straight into the list, which must not grow meanwhile; EndLine adds only to the
        // lines.
        Span<LayoutCharacter> characters = CollectionsMarshal.AsSpan(_characters);
        HasBrokenWords = false;
        Width = 0f;
        int start = 0, breakAt = -1;
        float x = 0f;
        char before = '\0';
        for (int i = 0; i < characters.Length; i++)
        {
            ref LayoutCharacter character = ref characters[i];
            bool isTag = character.Size == 0;
            if (!isTag && before != '\0' && LineBreaks.IsAllowedBetween(before, text[i]))
                breakAt = i;
            // As x must be above 0, a line takes at least one character with a width, however
            // narrow the area is. Spaces may hang over the end, and tags, having no advance, never
            // start a new line here.
            if (maxWidth > 0f && x > 0f && x + character.Advance > maxWidth && character.Advance > 0f && text[i] != ' ')
            {
                // Only a break inside a run of letters or digits counts as a broken word, and not
                // after characters from U+2E80 on, where Unicode's CJK blocks begin. FindBestFit
                // rejects a size that causes one.
                HasBrokenWords |= breakAt <= start && before < '\u2E80' && char.IsLetterOrDigit(before);
                int next = breakAt > start ? breakAt : i;
                EndLine(text, start, next, settings, size);
                start = next;
                x = 0f;
                for (int moved = next; moved < i; moved++)
                {
                    characters[moved] = characters[moved] with { X = x };
                    x += characters[moved].Advance;
                }
                breakAt = -1;
            }
            character = character with { X = x };
            x += character.Advance;
            if (!isTag)
                before = text[i];
            if (!isTag && text[i] == '\n')
            {
                // The line feed belongs to the line that it ends. Resetting the character before
                // it keeps a break from being found at the very start of the next line.
                EndLine(text, start, i + 1, settings, size);
                start = i + 1;
                x = 0f;
                breakAt = -1;
                before = '\0';
            }
        }
        // Runs even with nothing left, so an empty text has one line and "a" with a line feed has
        // two. LinesWithin relies on there being a first line.
        EndLine(text, start, characters.Length, settings, size);
    }

    private void EndLine(string text, int start, int end, TextSettings settings, int size)
    {
        Font font = settings.Font!;
        float width = 0f, endX = 0f;
        int ascent = 0, descent = 0;
        // The width stops at the last unit that is neither space nor line feed, while endX goes on
        // to the end, where the text cursor stands: "ab " with advances of 10, 10 and 4 gives 20
        // and 24.
        for (int i = start; i < end; i++)
        {
            LayoutCharacter character = _characters[i];
            if (character.Size > 0)
            {
                ascent = Math.Max(ascent, font.Ascent(character.Size));
                descent = Math.Max(descent, font.Descent(character.Size));
            }
            endX = character.X + character.Advance;
            if (text[i] is not (' ' or '\n'))
                width = endX;
        }
        // Comes after the loop, which needs X in the order of the text, and gets only a finished
        // line, since BreakLines may still move what follows.
        RightToLeft.Arrange(text.AsSpan(start..end), CollectionsMarshal.AsSpan(_characters)[start..end]);
        // A line that is empty or holds only tags takes its height from the text's own size.
        if (ascent == 0)
        {
            int pixels = InPixels(size, settings.ScaleFactor);
            (ascent, descent) = (font.Ascent(pixels), font.Descent(pixels));
        }
        Width = MathF.Max(Width, width);
        int height = ascent + descent;
        // The step is rounded so that the lines below also start on whole pixels.
        _lines.Add(new(start, end, width, endX, ascent, height, MathF.Round(height * settings.LineSpacing)));
    }
}
