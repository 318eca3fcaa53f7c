namespace Client.Skills.Acts.Events;

/// <summary>How an act moves the camera. Other numbers push it.</summary>
public enum CameraAnimMode
{
    Clip,
    Shake,
    Push,
    Quake,
}
