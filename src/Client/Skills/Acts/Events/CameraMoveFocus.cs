namespace Client.Skills.Acts.Events;

/// <summary>What the camera looks at when it glides.</summary>
public enum CameraMoveFocus
{
    Owner,

    /// <summary>Between the performer and the target that is farthest to one side.</summary>
    Midpoint,
}
