namespace Client.UI.Texts.Inline;

/// <summary>An emoji's square in its atlas, as fractions from the lower left corner.</summary>
internal readonly record struct InlineEmojiInfo(float X, float Y, float Size);
