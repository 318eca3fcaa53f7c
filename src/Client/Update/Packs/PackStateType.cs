namespace Client.Update.Packs;

/// <summary>How far a pack is. Scripts see the numbers.</summary>
public enum PackStateType
{
    NotListed = -1,
    NotDownloaded = 0,

    /// <summary>And not installed yet.</summary>
    Downloaded = 1,

    Installed = 2,
}
