namespace Client.Cameras.Previews;

/// <summary>Which ways a camera turns.</summary>
public enum RotationAxes
{
    Both = 0,
    Horizontal = 1,
    Vertical = 2,
}
