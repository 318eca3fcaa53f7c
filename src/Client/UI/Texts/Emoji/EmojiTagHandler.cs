using System.Globalization;
using System.Text;
using Engine.UI.Fonts;

namespace Client.UI.Texts.Emoji;

/// <summary>Keeps places free for emoji.</summary>
internal sealed class EmojiTagHandler : IEmojiTagHandler
{
    /// <summary>Stands in the text as often as an emoji needs room; it isn't drawn.</summary>
    private const char Placeholder = '1';

    /// <summary>Lets a line end in front of an emoji, also within a word or between two emoji.</summary>
    private const char BreakHere = '\u200B';

    /// <summary>An emoji that nobody knows disappears from the text.</summary>
    public void Handle(EmojiText text, StringBuilder display, ReadOnlySpan<char> tag, int index)
    {
        int hash = tag.IndexOf('#');
        string name = tag[(hash + 1)..^1].ToString();
        int atlasId = hash == 1 ? 0 : int.TryParse(tag[1..hash], NumberStyles.AllowLeadingSign, null, out int number) ? number : -1;
        if (text.Manager is not { } manager || !manager.CanRendering(atlasId)
            || manager.FindSpriteGroup(name) is not { Group.spritegroups.Count: > 0 } found)
            return;
        manager.PushRenderAtlas(found.Atlas);

        TextSettings settings = text.GetGenerationSettings(Vector2.Zero);
        float width = text.LayoutGenerator.GetPreferredWidth("1", settings) / text.PixelsPerUnit;
        float height = text.LayoutGenerator.GetPreferredHeight("1", settings) / text.PixelsPerUnit;
        float narrow = MathF.Min(width, height), room = MathF.Min(found.Group.size, MathF.Max(width, height));
        if (!(narrow > 0f) || !(room > 0f))
            return;
        int count = (int)MathF.Ceiling(room / narrow);
        if (display.Length > 0 && !char.IsWhiteSpace(display[^1]))
            display.Append(BreakHere);
        display.Append(Placeholder, count);
        text.AddLayout(new(name, atlasId, found.Group, found.Atlas, new(EmojiManager.EmojiSize()))
        {
            CharCount = count,
            EndVertex = display.Length * 4 - 1,
            MatchIndex = index,
        });
    }
}
