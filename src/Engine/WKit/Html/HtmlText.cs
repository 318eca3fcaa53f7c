using System.Net;
using System.Text;
using Engine.UI.Fonts;

namespace Engine.WKit.Html;

/// <summary>A text with colours, links and pictures, taken apart.</summary>
/// <remarks>
/// <para>
/// It knows &lt;font color=#rrggbb&gt;, &lt;a href=…&gt;, &lt;img src=…&gt;, &lt;br&gt; and the usual names of characters such as
/// &amp;lt;. Other tags are left out, and a "&lt;" that begins no tag is a character.
/// </para>
/// <para>The text may come from other players, so there is nothing that it can't read.</para>
/// </remarks>
internal sealed class HtmlText
{
    /// <summary>A text shows only so many links, and so many pictures.</summary>
    private const int MostParts = 64;

    private readonly StringBuilder _shown = new();
    private readonly Stack<Color32?> _fonts = [];
    private HtmlLink? _link; // the one that is open; its end isn't known yet

    /// <summary>Where another colour begins; none is the label's own. Links have no alpha, since they are shown by others.</summary>
    public List<(int Start, Color32? Color)> Colors { get; } = [];

    public List<HtmlLink> Links { get; } = [];

    public List<HtmlPicture> Pictures { get; } = [];

    private Color32? FontColor => _fonts.TryPeek(out Color32? color) ? color : null;

    /// <summary>Takes a text apart and gives the characters to show.</summary>
    public string Read(string html)
    {
        _shown.Clear();
        _fonts.Clear();
        Colors.Clear();
        Links.Clear();
        Pictures.Clear();
        int position = 0;
        for (int start = html.IndexOf('<'); start >= 0; start = html.IndexOf('<', start + 1))
        {
            ReadOnlySpan<char> rest = html.AsSpan(start + 1);
            int length = rest.IndexOfAny('<', '>');
            if (length < 0)
                break;
            if (rest[length] == '<' || !char.IsAsciiLetter(rest.TrimStart('/')[0]))
                continue;
            AddCharacters(html.AsSpan(position, start - position));
            Obey(rest[..length]);
            position = start + length + 2;
        }
        AddCharacters(html.AsSpan(position));
        EndLink();
        return _shown.ToString();
    }

    private void AddCharacters(ReadOnlySpan<char> text)
    {
        if (text.Length == 0)
            return;
        if (_link is { } link && link.Start == _shown.Length)
            _link = link with { Color = FontColor };
        if (text.Contains('&'))
            _shown.Append(WebUtility.HtmlDecode(text.ToString()));
        else
            _shown.Append(text);
    }

    private void Obey(ReadOnlySpan<char> tag)
    {
        int nameLength = tag[1..].IndexOfAny(' ', '/') + 1;
        switch (nameLength > 0 ? tag[..nameLength] : tag)
        {
            case "font":
                _fonts.Push(Color32.TryParse(Attribute(tag, "color"), out Color32 color) ? color : FontColor);
                NoteColor();
                break;
            case "/font":
                _fonts.TryPop(out _);
                NoteColor();
                break;
            case "a":
                EndLink();
                if (Links.Count < MostParts)
                    _link = new(Decode(Attribute(tag, "href")), _shown.Length, 0, null);
                NoteColor();
                break;
            case "/a":
                EndLink();
                break;
            case "img" when Pictures.Count < MostParts:
                Pictures.Add(new(Decode(Attribute(tag, "src")), _shown.Length));
                _shown.Append(TextLayout.PictureMark);
                break;
            case "br":
                _shown.Append('\n');
                break;
        }
    }

    private void EndLink()
    {
        if (_link is not { } link)
            return;
        _link = null;
        if (link.Start < _shown.Length)
            Links.Add(link with { End = _shown.Length });
        NoteColor();
    }

    private void NoteColor() => Colors.Add((_shown.Length, _link is null ? FontColor : default(Color32)));

    /// <summary>The value of "name=value" in a tag, which may stand in quotes; empty when there is none.</summary>
    private static ReadOnlySpan<char> Attribute(ReadOnlySpan<char> tag, string wanted)
    {
        while (tag.IndexOf(' ') is >= 0 and int space)
        {
            tag = tag[space..].TrimStart(' ');
            int nameLength = tag.IndexOfAny('=', ' ');
            if (nameLength < 0)
                break;
            if (tag[nameLength] == ' ')
                continue;
            ReadOnlySpan<char> name = tag[..nameLength], value = tag[(nameLength + 1)..];
            bool isQuoted = value is ['"' or '\'', ..];
            int length = isQuoted ? value[1..].IndexOf(value[0]) + 1 : value.IndexOf(' ');
            if (length <= 0)
                length = value.Length;
            if (name.SequenceEqual(wanted))
                return isQuoted ? value[1..length] : value[..length];
            tag = value[length..];
        }
        return [];
    }

    private static string Decode(ReadOnlySpan<char> value) => WebUtility.HtmlDecode(value.ToString());
}
