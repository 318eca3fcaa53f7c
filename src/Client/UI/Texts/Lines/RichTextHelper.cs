using System.Globalization;

namespace Client.UI.Texts.Lines;

/// <summary>Reads the tags b, i, size and color of a text, and backslashes: "\n" and "\t" are what they usually are, and any other character stands for itself.</summary>
/// <remarks>Whatever is no tag is text, and the time grows with the length only.</remarks>
public static class RichTextHelper
{
    private static readonly RichTextTagInfo Tab = new(new("\t")), LineFeed = new(new("\n"));

    /// <summary>Cuts a text at its tags and backslashes.</summary>
    public static IEnumerable<RichTextTagInfo> ParseTags(string text)
    {
        int start = 0, position = 0; // of the text that isn't given out yet
        while (position < text.Length)
        {
            bool isEscape = text[position] == '\\';
            RichTextTagInfo found = default;
            if (!isEscape && (text[position] != '<' || !TryReadTag(text, position, out found)))
            {
                position++;
                continue;
            }
            if (position > start)
                yield return new(new(text, start, position - start));
            yield return isEscape ? Unescape(text, position) : found;
            start = position = Math.Min(position + (isEscape ? 2 : found.Text.Length), text.Length);
        }
        if (start < text.Length)
            yield return new(new(text, start, text.Length - start));
    }

    /// <summary>The same with the look of each part.</summary>
    /// <param name="bold">Whether the text is bold where no tag says so.</param>
    /// <param name="italic">The same for italic.</param>
    public static IEnumerable<RichTextSpanInfo> ParseSpans(string text, bool bold, bool italic)
    {
        Queue<bool> counts = FindPairs(text);
        RichTextSpanInfo look = new(default, IsText: true, bold, italic, Size: -1);
        Stack<RichTextSpanInfo> outer = new();
        foreach (RichTextTagInfo part in ParseTags(text))
        {
            if (part.TagType == RichTextTagType.None || !counts.Dequeue())
            {
                yield return look with { Text = part.Text };
                continue;
            }
            yield return new(part.Text, IsText: false, Bold: false, Italic: false, Size: 0);
            if (part.IsClosing)
            {
                look = outer.Pop();
                continue;
            }
            outer.Push(look);
            look = part.TagType switch
            {
                RichTextTagType.Bold => look with { Bold = true },
                RichTextTagType.Italic => look with { Italic = true },
                RichTextTagType.Size => look with { Size = SizeOf(part.Value) },
                _ => look,
            };
        }
    }

    public static RichTextTagType GetTagType(RichTextSlice name) => name.Characters switch
    {
        "b" => RichTextTagType.Bold,
        "i" => RichTextTagType.Italic,
        "size" => RichTextTagType.Size,
        "color" => RichTextTagType.Color,
        _ => RichTextTagType.None,
    };

    /// <summary>The number of a size tag: 0 when nothing stands there, -1 when it is too large.</summary>
    internal static int SizeOf(RichTextSlice value)
        => value.Length == 0 ? 0 : int.TryParse(value.Characters, NumberStyles.None, null, out int size) ? size : -1;

    /// <summary>Says for each tag in turn whether it has a counterpart. A closing tag only closes the tag that was opened last.</summary>
    private static Queue<bool> FindPairs(string text)
    {
        List<bool> counts = [];
        Stack<(int Index, RichTextTagType Type)> open = new();
        foreach (RichTextTagInfo part in ParseTags(text))
        {
            if (part.TagType == RichTextTagType.None)
                continue;
            bool closes = part.IsClosing && open.TryPeek(out (int Index, RichTextTagType Type) last) && last.Type == part.TagType;
            if (closes)
                counts[open.Pop().Index] = true;
            else if (!part.IsClosing)
                open.Push((counts.Count, part.TagType));
            counts.Add(closes);
        }
        return new(counts);
    }

    private static RichTextTagInfo Unescape(string text, int backslash) => text.AsSpan(backslash + 1) switch
    {
        [] => new(new(text, backslash, 1)),
        ['t', ..] => Tab,
        ['n', ..] => LineFeed,
        _ => new(new(text, backslash + 1, 1)),
    };

    private static bool TryReadTag(string text, int start, out RichTextTagInfo tag)
    {
        tag = default;
        bool isClosing = start + 1 < text.Length && text[start + 1] == '/';
        int name = start + (isClosing ? 2 : 1), end = name;
        while (end < text.Length && char.IsAsciiLetterLower(text[end]))
            end++;
        RichTextTagType type = GetTagType(new(text, name, end - name));
        if (type == RichTextTagType.None || end == text.Length)
            return false;
        RichTextSlice value = default;
        if (text[end] == '=' && !isClosing)
        {
            int first = end + 1;
            for (end = first; end < text.Length && text[end] is not ('<' or '>'); end++)
            {
                if (type == RichTextTagType.Size && !char.IsAsciiDigit(text[end]))
                    return false;
            }
            value = new(text, first, end - first);
        }
        if (end == text.Length || text[end] != '>')
            return false;
        tag = new(new(text, start, end + 1 - start), type, isClosing, value);
        return true;
    }
}
