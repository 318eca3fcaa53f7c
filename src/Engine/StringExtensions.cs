using System.Globalization;

namespace Engine;

public static class StringExtensions
{
    /// <summary>As much from the start of a text as fits into a number of UTF-16 units, without a part of an emoji or of a letter with marks.</summary>
    public static string Shortened(this string text, int room)
    {
        if (text.Length <= room)
            return text;
        int length = 0, next;
        while (length + (next = StringInfo.GetNextTextElementLength(text.AsSpan(length))) <= room)
            length += next;
        return text[..length];
    }
}
