namespace Client.Skills.Acts.Records;

/// <summary>Where the camera glides.</summary>
public enum CameraMoveType
{
    Focus,
    Home,
}
