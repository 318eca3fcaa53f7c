namespace Client.Update.Program;

/// <summary>The version of the installed program.</summary>
/// <param name="value">What versions are compared by.</param>
/// <param name="name">What players read.</param>
/// <param name="content">What is in it.</param>
/// <param name="valueText">The value as its file writes it.</param>
public sealed record InstalledProgram(int value, string name, string content, string valueText);
