namespace Client.Drama.Paths;

/// <summary>What goes along a path.</summary>
public enum WMoveDriverType
{
    MainCameraDriver,
    TransformDriver,
}
