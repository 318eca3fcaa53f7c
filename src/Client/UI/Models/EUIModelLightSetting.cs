namespace Client.UI.Models;

/// <summary>How a view wants its character lit. Angles in degrees.</summary>
[ForScripts]
public sealed class EUIModelLightSetting
{
    /// <summary>Where the light comes from: 90 is the viewer's side, more turns it with the sun.</summary>
    public float lightYaw = 90f;

    /// <summary>Kept for the scripts, as is the next.</summary>
    public float speed = 40f;

    public float maxAngle = 90f;
}
