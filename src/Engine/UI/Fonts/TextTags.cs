/*
 * Cuts a text into runs of one look for TextLayout and TypedText. Read first has Find collect the
 * tags in order and mark those that form a pair, then walks the marked ones, emitting the text
 * between them and the tags themselves as separate runs. An opening tag saves the current look and
 * its counterpart brings it back. The lists are static and reused, so one call must end before the
 * next begins. Runs are added to the caller's list, which is not cleared here.
 */
namespace Engine.UI.Fonts;

/// <summary>Reads the tags b, i, size, color and material of a text.</summary>
/// <remarks>Only a tag with its counterpart counts; any other is text like the rest.</remarks>
internal static class TextTags
{
    private static readonly Dictionary<string, Color32> Colors = new(StringComparer.OrdinalIgnoreCase)
    {
        ["aqua"] = new(0, 255, 255), ["black"] = new(0, 0, 0), ["blue"] = new(0, 0, 255), ["brown"] = new(165, 42, 42),
        ["cyan"] = new(0, 255, 255), ["darkblue"] = new(0, 0, 160), ["fuchsia"] = new(255, 0, 255), ["green"] = new(0, 128, 0),
        ["grey"] = new(128, 128, 128), ["lightblue"] = new(173, 216, 230), ["lime"] = new(0, 255, 0),
        ["magenta"] = new(255, 0, 255), ["maroon"] = new(128, 0, 0), ["navy"] = new(0, 0, 128), ["olive"] = new(128, 128, 0),
        ["orange"] = new(255, 165, 0), ["purple"] = new(128, 0, 128), ["red"] = new(255, 0, 0), ["silver"] = new(192, 192, 192),
        ["teal"] = new(0, 128, 128), ["white"] = new(255, 255, 255), ["yellow"] = new(255, 255, 0),
    };

    /// <summary>As long as the longest name of a tag.</summary>
    private const int NameLength = 8;

    private static readonly List<Tag> Tags = [];
    /// <summary>
    /// Indices into Tags of the opening tags that still wait for their counterpart, the innermost
    /// last.
    /// </summary>
    private static readonly List<int> Open = [];
    private static readonly Stack<TextRun> Looks = [];

    private enum TagKind
    {
        Bold,
        Italic,
        Size,
        Color,
        Material,
    }

    /// <summary>Cuts a text into runs of one look. Every character is in exactly one.</summary>
    public static void Read(string text, bool hasTags, FontStyle style, List<TextRun> runs)
    {
        // Without tags the list stays empty, and the whole text becomes one run.
        Tags.Clear();
        if (hasTags)
            Find(text);
        TextRun look = new(0, 0, IsTag: false, style, 0, null);
        int position = 0;
        Looks.Clear();
        foreach (Tag tag in Tags)
        {
            // The position stays where it is, so the characters of this tag become part of the
            // next run of text.
            if (!tag.HasCounterpart)
                continue;
            if (tag.Start > position)
                runs.Add(look with { Start = position, End = tag.Start });
            // "a<b>c</b>" gives the runs 0 to 1, 1 to 4 as a tag, 4 to 5 in bold and 5 to 9 as a
            // tag.
            runs.Add(look with { Start = tag.Start, End = tag.End, IsTag = true });
            position = tag.End;
            if (!tag.IsClosing)
                Looks.Push(look);
            // Pop always finds a look, because Find pairs a closing tag only with an opening one
            // before it, and pairs never overlap.
            look = tag.IsClosing ? Looks.Pop() : Change(look, tag, text);
        }
        if (position < text.Length)
            runs.Add(look with { Start = position, End = text.Length });
    }

    /// <summary>
    /// A value that can't be read, such as a size of 0 or an unknown colour, leaves the look as it
    /// is, and so does a material; the tag is still hidden.
    /// </summary>
    private static TextRun Change(TextRun look, Tag tag, string text)
    {
        ReadOnlySpan<char> value = text.AsSpan(tag.ValueStart, tag.End - 1 - tag.ValueStart).Trim('"');
        return tag.Kind switch
        {
            TagKind.Bold => look with { Style = look.Style | FontStyle.Bold },
            TagKind.Italic => look with { Style = look.Style | FontStyle.Italic },
            TagKind.Size when int.TryParse(value, out int size) && size > 0 => look with { Size = size },
            TagKind.Color when TryReadColor(value, out Color32 color) => look with { Color = color },
            _ => look,
        };
    }

    /// <summary>Collects all tags and finds out which belong together.</summary>
    private static void Find(string text)
    {
        Open.Clear();
        int end = -1;
        for (int start = text.IndexOf('<'); start >= 0; start = text.IndexOf('<', start + 1))
        {
            // An end that still lies ahead is used again. In "a < b <b>" the first bracket gives
            // no known name, and the second one is then read with the same end.
            if (end < start)
                end = text.IndexOf('>', start);
            if (end < 0)
                break;
            if (!TryRead(text, start, end, out Tag tag))
                continue;
            // A closing tag fits only the innermost open one. In "<b><i></b>" that is the i, so
            // nothing pairs up and all of it stays text.
            if (!tag.IsClosing)
                Open.Add(Tags.Count);
            else if (Open.Count > 0 && Tags[Open[^1]].Kind == tag.Kind)
            {
                Tags[Open[^1]] = Tags[Open[^1]] with { HasCounterpart = true };
                Open.RemoveAt(Open.Count - 1);
                tag = tag with { HasCounterpart = true };
            }
            Tags.Add(tag);
            // The search goes on behind the tag's closing bracket.
            start = tag.End - 1;
        }
    }

    private static bool TryRead(string text, int start, int end, out Tag tag)
    {
        tag = default;
        ReadOnlySpan<char> content = text.AsSpan(start + 1, end - start - 1);
        bool isClosing = content.StartsWith("/");
        if (isClosing)
            content = content[1..];
        // The longest name has 8 letters, so an equals sign that ends a name is among the first 9
        // characters.
        int equals = content[..Math.Min(content.Length, NameLength + 1)].IndexOf('=');
        ReadOnlySpan<char> name = equals < 0 ? content : content[..equals];
        if (isClosing && equals >= 0)
            return false;
        // Names must match exactly, in lower case and without spaces, unlike the names of colours,
        // whose case doesn't matter.
        TagKind? kind = name switch
        {
            "b" => TagKind.Bold,
            "i" => TagKind.Italic,
            "size" => TagKind.Size,
            "color" => TagKind.Color,
            "material" => TagKind.Material,
            _ => null,
        };
        if (kind is null)
            return false;
        // For "<size=20>" at 0 the value starts at 8 - 7 + 4 + 1 = 6. Without an equals sign it is
        // empty.
        tag = new(start, end + 1, equals < 0 ? end : end - content.Length + equals + 1, kind.Value, isClosing, HasCounterpart: false);
        return true;
    }

    private static bool TryReadColor(ReadOnlySpan<char> value, out Color32 color)
        => value.StartsWith("#") ? Color32.TryParse(value, out color) : Colors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(value, out color);

    private readonly record struct Tag(int Start, int End, int ValueStart, TagKind Kind, bool IsClosing, bool HasCounterpart);
}
