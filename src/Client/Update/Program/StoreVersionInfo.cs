namespace Client.Update.Program;

/// <summary>What the store says about a newer version.</summary>
public sealed class StoreVersionInfo
{
    /// <summary>Whether it has answered at all.</summary>
    public bool received;
    public long newApkSize;
    public string newFeature = "";
    public long patchSize;
    public int status;
    public string updateDownloadUrl = "";

    /// <summary>0: there is nothing newer.</summary>
    public int updateMethod;
}
