namespace HLVEngine.Patcher;

/// <summary>What the patcher has to know of an installation and of the server that updates it.</summary>
public sealed record PatcherInitRecord
{
    /// <summary>The oldest resources that the program can play with.</summary>
    public PatchVersion minResourceVersion { get; init; } = PatchVersion.Invalid;

    /// <summary>Whether the player keeps an older program than the newest: some of the server's resources may not be for it.</summary>
    public bool isOldProgram { get; init; }

    /// <summary>The version of the resources that were shipped with the program.</summary>
    public PatchVersion resBaseVersion { get; init; }

    /// <summary>Whether the server may take updates back.</summary>
    public bool resBaseCanDowngrade { get; init; }

    /// <summary>Where the shipped resources lie; maybe not a folder but "assets://".</summary>
    public string backupAssetsPath { get; init; } = "";

    /// <summary>Where updated resources go.</summary>
    public string assetsPath { get; init; } = "";

    /// <summary>Where the next version's resources go while it is tried out.</summary>
    public string previewPath { get; init; } = "";

    /// <summary>For files that can be had again.</summary>
    public string cachePath { get; init; } = "";

    /// <summary>The patcher's words: a line "key=text" for each, after a byte-order mark.</summary>
    public string stringTable { get; init; } = "";

    /// <summary>The ending of archives, without the dot.</summary>
    public string packExt { get; init; } = "";

    /// <summary>Only archives of this project fit.</summary>
    public string project { get; init; } = "";

    /// <summary>The folder of the version list on the server.</summary>
    public string url { get; init; } = "";

    /// <summary>Paths joined by "|", of files that are read through at each start: updates are installed anew when one is damaged.</summary>
    public string importantList { get; init; } = "";

    /// <summary>The server's folder of archives; empty: "patches" beside the version list.</summary>
    public string packDownloadUrl { get; init; } = "";

    /// <summary>The version list; empty: the patcher fetches it.</summary>
    public string versionTxt { get; init; } = "";

    /// <summary>Whether the next version is tried out.</summary>
    public bool previewSwitch { get; init; }

    /// <summary>The folder of the packages, below all of the places above.</summary>
    public string packageDir { get; init; } = "";

    /// <summary>The name under which each package is opened, and its file in that folder.</summary>
    public IReadOnlyDictionary<string, string> packages { get; init; } = new Dictionary<string, string>();
}
