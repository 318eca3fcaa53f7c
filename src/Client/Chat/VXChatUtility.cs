using System.Text.RegularExpressions;

namespace Client.Chat;

/// <summary>Converts what players write to each other.</summary>
public static partial class VXChatUtility
{
    /// <summary>Takes colour tags such as "[ff8800]" and "[-]" out of a typed text. A backslash protects what follows it.</summary>
    public static string PreProcessChatInput(string text) => EscapeOrTag().Replace(text, match => match.Value[0] == '\\' ? match.Value : "");

    [GeneratedRegex(@"\\.|\[(?:[0-9A-Fa-f]{6}|-)\]", RegexOptions.Singleline)]
    private static partial Regex EscapeOrTag();
}
