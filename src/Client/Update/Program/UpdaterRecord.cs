namespace Client.Update.Program;

/// <summary>The version of the installed program.</summary>
/// <param name="value">What versions are compared by.</param>
/// <param name="name">What players read.</param>
/// <param name="content">What is in it.</param>
public sealed record UpdaterRecord(int value, string name, string content);
