namespace Client.Settings;

/// <summary>Where this build keeps its resource packages.</summary>
/// <remarks>Written in <c>config/custom_info.xml</c> as one text, so that each build can have folder and file names of its own.</remarks>
/// <param name="resBaseDir">Relative to the program's own assets.</param>
/// <param name="packageDir">The folder of the nine packages.</param>
/// <param name="backupLayerDir">A package layer of its own, below the backup assets.</param>
public sealed record PathCode(
    string resBaseDir, string packageDir, string package3rd, string packageArts, string packageConfigs, string packageData,
    string packageLua, string packageMaps, string packageModels, string packageShaders, string packageSound, string backupLayerDir)
{
    private const int PartCount = 12;

    /// <summary>Reads twelve texts joined by "|"; any more are ignored.</summary>
    /// <exception cref="InvalidDataException">There are fewer.</exception>
    public static PathCode Parse(string text)
    {
        string[] parts = text.Split('|');
        if (parts.Length < PartCount)
            throw new InvalidDataException($"\"pathcode\" has {parts.Length} parts, {PartCount} are needed");
        return new(
            parts[0], parts[1], parts[2], parts[3], parts[4], parts[5],
            parts[6], parts[7], parts[8], parts[9], parts[10], parts[11]);
    }
}
