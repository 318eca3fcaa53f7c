namespace Client.UI.Models;

/// <summary>How an <see cref="EUIModel"/> shows the character on its object. Angles in degrees, lengths in metres.</summary>
public sealed class PartnerModelSetting : ScriptComponent
{
    public float camPitch;
    public float camYaw = 90f;
    public float camDistance = 2.5f;
    public float camHeightOffset = 0.5f;
    public float modelCameraDepth = 1f;
    public float positionX;
    public float positionZ;
}
