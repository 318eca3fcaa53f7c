namespace Client.Worlds.Streaming;

/// <summary>Says whether an area's group is seen.</summary>
public sealed class CullingAreaSettings_Auto
{
    /// <summary>The area that has the group.</summary>
    public CullingArea_Auto? script;

    public CullingOptions_Auto cullingOptions = CullingOptions_Auto.AlwaysHide;
}
