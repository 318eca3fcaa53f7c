using System.Text;

namespace Client.UI.Texts.Emoji;

/// <summary>Knows what to show for tags in emoji texts.</summary>
public interface IEmojiTagHandler
{
    /// <summary>Writes what stands in the text in place of a tag.</summary>
    /// <param name="tag">Such as "[3#smile]".</param>
    /// <param name="index">How many tags come before it.</param>
    void Handle(EmojiText text, StringBuilder display, ReadOnlySpan<char> tag, int index);
}
