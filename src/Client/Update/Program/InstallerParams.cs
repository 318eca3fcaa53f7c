using Client.Update.Panels;

namespace Client.Update.Program;

/// <summary>Which installer to bring, and where to keep it.</summary>
/// <param name="assets_path">The folder of everything that is downloaded.</param>
/// <param name="text_table">Has the words for the player.</param>
/// <param name="version">The program version that it installs.</param>
/// <param name="url">Where it is.</param>
/// <param name="md5">Its digest in 32 lower-case hexadecimal digits; without one no installer is accepted.</param>
/// <param name="temp_dir">The folder that it is kept in.</param>
public sealed record InstallerParams(string assets_path, UpdateTextTable text_table, int version, string url, string? md5, string temp_dir);
