namespace Client.Skills.Acts.Events;

/// <summary>Where the camera glides.</summary>
public enum CameraMoveType
{
    Focus,
    Home,
}
