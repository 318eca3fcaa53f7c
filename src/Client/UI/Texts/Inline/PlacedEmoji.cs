namespace Client.UI.Texts.Inline;

/// <summary>An emoji in a text, whose key has made room for a single character.</summary>
/// <param name="KeyStart">Where its key began.</param>
/// <param name="KeyEnd">The character after the key.</param>
/// <param name="Index">Where it stands now.</param>
internal readonly record struct PlacedEmoji(int KeyStart, int KeyEnd, int Index, InlineEmojiInfo Info);
