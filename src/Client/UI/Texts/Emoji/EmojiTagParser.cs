using System.Text;

namespace Client.UI.Texts.Emoji;

/// <summary>Finds tags such as "[3#smile]" in texts: a whole number, which may be missing, and a name of at least one character.</summary>
/// <remarks>The time grows with the length of the text, whatever stands in it.</remarks>
public static class EmojiTagParser
{
    private static readonly List<IEmojiTagHandler> Handlers = [new EmojiTagHandler()];

    /// <summary>Has a further handler asked; what they write for a tag stands in the text in their order.</summary>
    public static void AddHandler(IEmojiTagHandler handler) => Handlers.Add(handler);

    /// <summary>Writes a text with what its tags stand for.</summary>
    public static void Parse(EmojiText text, StringBuilder display, string raw)
    {
        int copied = 0, index = 0;
        for (int start = raw.IndexOf('['); start >= 0; start = raw.IndexOf('[', start))
        {
            int hash = SkipNumber(raw, start + 1);
            if (hash == raw.Length || raw[hash] != '#')
            {
                start++;
                continue;
            }
            int end = hash + 2 < raw.Length ? raw.IndexOf(']', hash + 2) : -1;
            if (end < 0)
                break; // nothing closes the tags further on either
            display.Append(raw, copied, start - copied);
            foreach (IEmojiTagHandler handler in Handlers)
                handler.Handle(text, display, raw.AsSpan(start, end + 1 - start), index);
            index++;
            start = copied = end + 1;
        }
        display.Append(raw, copied, raw.Length - copied);
    }

    /// <summary>Gives where a whole number ends that may be missing.</summary>
    internal static int SkipNumber(string text, int position)
    {
        if (position < text.Length && text[position] == '-')
            position++;
        while (position < text.Length && char.IsAsciiDigit(text[position]))
            position++;
        return position;
    }
}
