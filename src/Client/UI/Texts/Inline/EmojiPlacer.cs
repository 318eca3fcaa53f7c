using System.Text;

namespace Client.UI.Texts.Inline;

/// <summary>Puts a single character as wide as a picture in place of each emoji's key.</summary>
internal static class EmojiPlacer
{
    /// <summary>The engine leaves a square free for it.</summary>
    private const char Picture = '\uFFFC';

    private static readonly StringBuilder Display = new();

    /// <summary>Returns the new text, collects its emoji, and moves the links to where they stand in it.</summary>
    public static string Place(string text, InlineEmojiTable table, List<HrefInfo> links, List<PlacedEmoji> emoji)
    {
        int copied = 0;
        Display.Clear();
        for (int start = text.IndexOf('['); start >= 0; start = text.IndexOf('[', start))
        {
            int length = table.FindKey(text, start, out InlineEmojiInfo info);
            if (length == 0)
            {
                start++;
                continue;
            }
            Display.Append(text, copied, start - copied);
            copied = start + length;
            emoji.Add(new(start, copied, Display.Length, info));
            Display.Append(Picture);
            start = copied;
        }
        if (copied == 0)
            return text;
        int passed = 0; // emoji before the place that was asked for last
        foreach (HrefInfo link in links)
        {
            link.Start = Find(link.Start, emoji, ref passed);
            link.End = Find(link.End, emoji, ref passed);
        }
        return Display.Append(text, copied, text.Length - copied).ToString();
    }

    /// <summary>Where a place of the old text is in the new one. Places are asked for in their order.</summary>
    private static int Find(int index, List<PlacedEmoji> emoji, ref int passed)
    {
        while (passed < emoji.Count && emoji[passed].KeyEnd <= index)
            passed++;
        if (passed < emoji.Count && emoji[passed].KeyStart < index)
            return emoji[passed].Index + 1; // within a key
        return passed == 0 ? index : index - emoji[passed - 1].KeyEnd + emoji[passed - 1].Index + 1;
    }
}
