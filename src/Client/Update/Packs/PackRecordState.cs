namespace Client.Update.Packs;

/// <summary>What has become of a pack, as the record file says it.</summary>
public enum PackRecordState
{
    /// <summary>Its file is here.</summary>
    Downloaded = 0,

    Installed = 1,
}
