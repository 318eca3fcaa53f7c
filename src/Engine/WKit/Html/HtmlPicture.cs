namespace Engine.WKit.Html;

/// <summary>A picture between the characters of a text, as high as they are.</summary>
/// <param name="Index">The character that stands for it.</param>
internal readonly record struct HtmlPicture(string Path, int Index);
