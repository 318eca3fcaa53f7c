namespace Client.Worlds.Streaming;

/// <summary>What becomes of all groups when the viewer leaves the last area.</summary>
public enum CullingCameraOption_OutsideAllAreas_Auto
{
    PrintErrorHideAllGroups,
    PrintErrorShowAllGroups,
    HideAllGroups,
    ShowAllGroups,
}
