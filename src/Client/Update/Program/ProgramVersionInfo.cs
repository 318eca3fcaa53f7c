namespace Client.Update.Program;

/// <summary>A program version that the publisher announces.</summary>
public sealed class ProgramVersionInfo
{
    public int value;

    /// <summary>What players read.</summary>
    public string name = "";

    /// <summary>What is new in it.</summary>
    public string content = "";

    /// <summary>Older installations can't play on without it.</summary>
    public int compatible_version;

    public string minimum_resource_version = "";

    /// <summary>How it is installed.</summary>
    public string update_method = "";

    /// <summary>Where it is; a message for the player where there is nothing to open.</summary>
    public string update_url = "";

    /// <summary>The digest of the installer in 32 lower-case hexadecimal digits; none: no installer is accepted.</summary>
    public string? update_md5;
}
