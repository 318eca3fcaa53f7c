using Engine.Animation;

namespace Client.Cameras.Zones;

/// <summary>A movement of the camera that scripts play: its clip, and where the camera and the player belong meanwhile.</summary>
[ForScripts]
public sealed class CameraAction
{
    [Saved]
    public string name { get; private set; } = "";

    [Saved]
    public ClipPlayer? animation { get; private set; }

    [Saved]
    public string clipName { get; private set; } = "";

    /// <summary>Seconds.</summary>
    [Saved]
    public float duration { get; private set; }

    [Saved]
    public Transform? camBindObject { get; private set; }

    [Saved]
    public Transform? playerBindObject { get; private set; }
}
