namespace Engine.UI.Fonts;

/// <summary>Characters that follow each other in Unicode.</summary>
internal readonly record struct CharacterRange(int First, int Last);
