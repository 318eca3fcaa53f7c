namespace Client.Settings;

/// <summary>Where this build keeps its resource packages.</summary>
/// <remarks>Written in <c>config/custom_info.xml</c> as one text, so that each build can have folder and file names of its own.</remarks>
public sealed class PathCode
{
    private const int PartCount = 12;

    private PathCode(string[] parts)
    {
        resBaseDir = parts[0];
        packageDir = parts[1];
        package3rd = parts[2];
        packageArts = parts[3];
        packageConfigs = parts[4];
        packageData = parts[5];
        packageLua = parts[6];
        packageMaps = parts[7];
        packageModels = parts[8];
        packageShaders = parts[9];
        packageSound = parts[10];
        backupLayerDir = parts[11];
    }

    /// <summary>Relative to the program's own assets.</summary>
    public string resBaseDir { get; }

    /// <summary>The folder of the nine packages.</summary>
    public string packageDir { get; }

    public string package3rd { get; }

    public string packageArts { get; }

    public string packageConfigs { get; }

    public string packageData { get; }

    public string packageLua { get; }

    public string packageMaps { get; }

    public string packageModels { get; }

    public string packageShaders { get; }

    public string packageSound { get; }

    /// <summary>A package layer of its own, below the backup assets.</summary>
    public string backupLayerDir { get; }

    /// <summary>Reads twelve texts joined by "|"; any more are ignored.</summary>
    /// <exception cref="InvalidDataException">There are fewer.</exception>
    public static PathCode Parse(string text)
    {
        string[] parts = text.Split('|');
        return parts.Length >= PartCount
            ? new(parts)
            : throw new InvalidDataException($"\"pathcode\" has {parts.Length} parts, {PartCount} are needed");
    }
}
