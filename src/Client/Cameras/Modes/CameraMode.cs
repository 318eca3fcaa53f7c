namespace Client.Cameras.Modes;

/// <summary>How the player sees the world.</summary>
public enum CameraMode
{
    None = -1,

    /// <summary>From behind, see <see cref="MainCameraController"/>.</summary>
    Follow = 0,

    /// <summary>From above, see <see cref="MainCameraThirdView"/>.</summary>
    ThirdView = 1,

    /// <summary>With the boss before him, see <see cref="BossCameraController"/>.</summary>
    Boss = 2,

    /// <summary>As <see cref="RoleActionCamera"/> is moved.</summary>
    RoleAction = 3,

    /// <summary>Looking at somebody else, see <see cref="AimTargetCam"/>.</summary>
    AimTarget = 4,

    /// <summary>From where another object is, see <see cref="BindTargetCamera"/>.</summary>
    BindTarget = 5,
}
