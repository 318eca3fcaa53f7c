namespace Client.Settings;

/// <summary>A file that the program can't start without is missing or damaged. The message is for the player.</summary>
public sealed class StartupFileException(string file, string fault, Exception? cause = null)
    : Exception($"{file}: {fault}\nPlease install the game again, or put the file back.", cause);
