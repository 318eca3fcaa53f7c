namespace Engine.Input;

/// <summary>One step of typing, in the order it happened: a key with its repeats, or a piece of finished text.</summary>
/// <param name="Key">The key, or <see cref="KeyCode.None"/> for text.</param>
/// <param name="Modifiers">What was held with the key.</param>
/// <param name="Text">The text, or empty for a key.</param>
[ForScripts]
public readonly record struct KeyStroke(KeyCode Key, KeyModifiers Modifiers, string Text);
