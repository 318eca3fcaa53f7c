using System.Text;
using Client.Chat.Patterns;
using Client.Chat.Patterns.Rewriting;
using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Client.Chat.Markup;

/// <summary>Converts what players write to each other between what they type, what is sent and what is shown.</summary>
/// <remarks>
/// A message may hold item links such as "[item:12]", colours as in "[ff8800]red[-]", and places such as "{item:12:Sword}"
/// that a script fills in; a backslash protects the character after it. What items are, only the scripts know. Texts come
/// from other players, so any text whatever gives a result.
/// </remarks>
[ForScripts]
public static partial class VXChatUtility
{
    /// <summary>What comes after so many characters of a message is dropped; nobody types that much.</summary>
    private const int LongestText = 1 << 14;

    /// <summary>The width of a text in a component's font, each character by itself and at the font's own size.</summary>
    public static float GetStringWidthByFont(Text component, string text)
    {
        Font font = component.Font!;
        font.RequestCharacters(text);
        return text.Sum(character => font.TryGetCharacter(character, out CharacterInfo info) ? info.Advance : 0);
    }

    /// <inheritdoc cref="GetStringWidthByFont"/>
    public static float GetStringWidthByEmojiFont(Text component, string text) => GetStringWidthByFont(component, text);

    /// <summary>Writes a text anew, as the captors of a grammar say that matches every text.</summary>
    private static string Rewrite(PegPattern grammar, string text)
    {
        StringBuilder result = new();
        Match(grammar, text).ProcessCapture(ReplaceCaptor.CreateSink(result));
        return result.ToString();
    }

    private static IMatchResult Match(PegPattern grammar, string text)
        => grammar.Match(Limited(text))!;

    private static string Limited(string text) => text is { Length: > LongestText } ? text[..LongestText] : text;
}
