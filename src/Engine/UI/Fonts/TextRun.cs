namespace Engine.UI.Fonts;

/// <summary>Characters that follow each other in one look.</summary>
/// <param name="Start">The index of the first one.</param>
/// <param name="End">The index after the last one.</param>
/// <param name="IsTag">Whether they are a tag, which isn't drawn.</param>
/// <param name="Size">As the tag says; 0 for the text's own size.</param>
/// <param name="Color">None: the text's own colour.</param>
internal readonly record struct TextRun(int Start, int End, bool IsTag, FontStyle Style, int Size, Color32? Color);
