using System.Buffers;
using System.Text;
using Client.Chat.Patterns;
using Client.Chat.Patterns.Rewriting;
using Client.Chat.Patterns.Rules;
using static Client.Chat.Patterns.Rewriting.ChatPegCaptor;
using static Client.Chat.Patterns.Rules.ChatPegGrammar;
using static Client.Chat.Patterns.Rules.PegRule;

namespace Client.Chat.Markup;

/// <summary>Colours and places that scripts fill in.</summary>
public static partial class VXChatUtility
{
    private const string HexDigitCharacters = "0123456789abcdefABCDEF";

    private static readonly SearchValues<char> AnyHexDigit = SearchValues.Create(HexDigitCharacters);

    private static PegPattern? _rich, _plain; // never change once they are made

    /// <summary>Takes colour tags such as "[ff8800]" and "[-]" out of a typed text.</summary>
    public static string PreProcessChatInput(string text)
    {
        ReadOnlySpan<char> rest = Limited(text);
        StringBuilder result = new(rest.Length);
        while (rest.IndexOfAny('[', '\\') is >= 0 and int next)
        {
            int tag = ColorTagLength(rest[next..]);
            int kept = tag > 0 ? next : Math.Min(next + (rest[next] == '\\' ? 2 : 1), rest.Length);
            result.Append(rest[..kept]);
            rest = rest[(kept + tag)..];
        }
        return result.Append(rest).ToString();
    }

    /// <summary>The HTML form of a message. Colours that a player left open end with the text.</summary>
    public static string GenerateRichText(string text) => Rewrite(_rich ??= MakeRich(), text);

    /// <summary>A message for a label that knows colours itself: other things in brackets go, and places keep only their text.</summary>
    public static string GeneratePlainText(string text) => Rewrite(_plain ??= MakePlain(), text);

    /// <summary>The length of the colour tag that a text begins with; 0 when it begins with something else.</summary>
    private static int ColorTagLength(ReadOnlySpan<char> text)
        => text.StartsWith("[-]") ? 3
            : text is ['[', _, _, _, _, _, _, ']', ..] && !text[1..7].ContainsAnyExcept(AnyHexDigit) ? 8
            : 0;

    private static PegPattern MakeRich()
    {
        PegRule unit = Capture(Callback(EndOfCharacter), ReplaceCaptor.Replace(EscapeHtmlUnit, null));
        PegRule escaped = Capture("\\", ReplaceCaptor.Remove(null)) + unit;

        PegRuleProxy inner = Proxy();
        PegRule open = Capture("[", ReplaceCaptor.Replace("<font color=#", null)) + HexDigits() + Capture("]", ReplaceCaptor.Replace(">", null));
        PegRule span = open + inner + Capture(Repeat("[-]", -1), ReplaceCaptor.Replace("</font>", null));

        PegRule value1 = Repeat(AnyBut(':'), 0);
        PegRule value2 = Repeat(AnyBut('}', keepsEscaped: true), 0);
        PegRule position = Capture(
            "{" + Capture(Name(), Field(0)) + ":" + Capture(value1, Field(1)) + ":" + Capture(value2, Field(2)) + "}", new PlaceholderCaptor());

        inner.To(Repeat(escaped | !P("[-]") + (span | position | 1), 0));
        return Finish(escaped | span | position | unit);
    }

    private static PegPattern MakePlain()
    {
        PegRuleProxy inner = Proxy();
        PegRule span = "[" + HexDigits() + "]" + inner + Repeat("[-]", -1);
        PegRule bracket = Capture("[" + Repeat(AnyBut(']'), 0) + "]", ReplaceCaptor.Collect(null));
        PegRule text = Capture(Repeat(AnyBut('}'), 0), ReplaceCaptor.Keep(null));
        PegRule position = Capture("{" + Name() + ":" + Repeat(AnyBut(':'), 0) + ":" + text + "}", ReplaceCaptor.Collect(null));

        inner.To(Repeat(Escaped() | !P("[-]") + (span | bracket | position | 1), 0));
        return Finish(Escaped() | span | bracket | position | 1);
    }

    /// <summary>A grammar that writes a text anew, made of one of its parts.</summary>
    private static PegPattern Finish(PegRule part)
        => Capture(Capture(Repeat(part, 0), ReplaceCaptor.Substitute(null)), ReplaceCaptor.PassThrough());

    /// <summary>The two halves of an emoji stay together.</summary>
    private static int EndOfCharacter(string text, int position)
        => position == text.Length ? -1 : position + 1 < text.Length && char.IsSurrogatePair(text, position) ? position + 2 : position + 1;

    /// <summary>A character before the one that ends a row. It is read in one step, since players can type thousands of them.</summary>
    /// <param name="end">Ends the row.</param>
    /// <param name="keepsEscaped">Whether a backslash takes the character after it along, whatever that is.</param>
    private static PegRule AnyBut(char end, bool keepsEscaped = false) => Callback((text, position)
        => position == text.Length || text[position] == end ? -1
            : keepsEscaped && text[position] == '\\' && position + 1 < text.Length ? position + 2
            : position + 1);

    private static PegRule Escaped() => P("\\") + 1;

    private static PegRule HexDigits() => Set(HexDigitCharacters).Times(6);

    private static PegRule Name()
    {
        PegRule start = Range('a', 'z') | Range('A', 'Z') | "_";
        return start + Repeat(start | Range('0', '9'), 0);
    }

    /// <summary>Writes what the scripts say about a key and two values.</summary>
    private sealed class PlaceholderCaptor : ReplaceCaptor.CustomCaptor
    {
        protected override object OnOpen(ReplaceCaptor.IStringSink sink, ICaptorState state) => new PegTextSlice[3];

        protected override void OnClose(ReplaceCaptor.IStringSink sink, ICaptorState state, object? value)
        {
            PegTextSlice[] fields = (PegTextSlice[])value!;
            ReplaceCaptor.Append(sink, FormatHtmlText(fields[0].ToString(), fields[1].ToString(), fields[2].ToString()));
        }
    }
}
