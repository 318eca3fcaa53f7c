using System.Globalization;
using System.Text;
using Client.UI.Texts.Emoji;

namespace Client.UI.Texts.Inline;

/// <summary>Finds links such as "[0#12#0#0#item#Sword]": a kind, three numbers, data for the scripts, and the text that is seen.</summary>
/// <remarks>
/// Numbers may be missing, data and text may not. Texts come from other players: what isn't quite a link is shown as it
/// stands, and the time grows with the length of the text only.
/// </remarks>
internal static class HrefParser
{
    /// <summary>A link of this kind is shown without brackets.</summary>
    private const int BareLink = 8;

    private static readonly StringBuilder Display = new();

    /// <summary>Collects the links of a text and returns what is seen of it. Links of a negative kind aren't seen.</summary>
    public static string Parse(string text, List<HrefInfo> links)
    {
        int copied = 0;
        Display.Clear();
        Span<Range> numbers = stackalloc Range[4];
        for (int start = text.IndexOf('['); start >= 0; start = text.IndexOf('[', start))
        {
            int data = SkipNumbers(text, start + 1, numbers);
            if (data < 0)
            {
                start++;
                continue;
            }
            int hash = Find(text, '#', data + 1), end = hash < 0 ? -1 : Find(text, ']', hash + 2);
            if (end < 0)
                break; // nothing closes the links further on either
            if (TryRead(text, numbers, out int kind, out uint param1, out uint param2, out int param3))
            {
                Display.Append(text, copied, start - copied);
                copied = end + 1;
                if (kind >= 0)
                {
                    string shown = text[(hash + 1)..end];
                    int first = Display.Length;
                    Display.Append(kind == BareLink ? shown : $"[{shown}]");
                    links.Add(new(kind, param1, param2, param3, text[data..hash], shown) { Start = first, End = Display.Length });
                }
            }
            start = end + 1;
        }
        return copied == 0 ? text : Display.Append(text, copied, text.Length - copied).ToString();
    }

    private static int Find(string text, char wanted, int from) => from < text.Length ? text.IndexOf(wanted, from) : -1;

    /// <summary>Reads four numbers, each with a "#" behind it, and returns where the rest begins; -1 when something else stands there.</summary>
    private static int SkipNumbers(string text, int position, Span<Range> numbers)
    {
        for (int i = 0; i < numbers.Length; i++)
        {
            int first = position;
            position = EmojiTagParser.SkipNumber(text, position);
            if (position == text.Length || text[position] != '#')
                return -1;
            numbers[i] = first..position++;
        }
        return position;
    }

    private static bool TryRead(string text, ReadOnlySpan<Range> numbers, out int kind, out uint param1, out uint param2, out int param3)
    {
        param1 = param2 = 0;
        param3 = 0;
        return TryRead(text, numbers[0], out kind) && TryRead(text, numbers[1], out param1)
            && TryRead(text, numbers[2], out param2) && TryRead(text, numbers[3], out param3);
    }

    /// <summary>A missing number is 0; one that is too large, or negative where it may not be, is none.</summary>
    private static bool TryRead<T>(string text, Range range, out T number) where T : struct, IBinaryInteger<T>
    {
        number = default;
        ReadOnlySpan<char> digits = text.AsSpan(range);
        return digits.IsEmpty || T.TryParse(digits, NumberStyles.AllowLeadingSign, null, out number);
    }
}
