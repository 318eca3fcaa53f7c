using Client.UI.Hud;
using Engine.Rendering.Views;

namespace Client.Fx.Surfaces;

/// <summary>A billboard: turns its object to the main camera.</summary>
[Unread("cameraToLookAt", "tiltX")]
[LateOrder(UHUDFollowTarget.AfterCamera)]
public sealed class Billboard : ScriptComponent
{
    /// <summary>Only turns about the upright axis, and keeps the tilt that the object has at first.</summary>
    public bool RotationY = true;

    private Camera? _cameraToLookAt;
    private float _tiltX;

    public override void OnStart()
    {
        _tiltX = Transform.LocalEulerAngles.X;
        _cameraToLookAt = GameObject.Find("Main Camera") is { } main ? main.GetComponent<Camera>() : Camera.Main;
    }

    public override void OnLateFrame()
    {
        if (!_cameraToLookAt.Exists())
            return;
        Vector3 camera = _cameraToLookAt.Transform.Position;
        Transform.LookAt(RotationY ? camera with { Y = Transform.Position.Y } : camera);
        if (RotationY)
            Transform.LocalEulerAngles = new(_tiltX, Transform.LocalEulerAngles.Y, 0f);
    }
}
