using Engine.Device;
using Engine.Rendering.Views;

namespace Client.Worlds.City;

/// <remarks>The ground counts as lying at height 0.</remarks>
public sealed partial class MainCity
{
    /// <summary>The height of the screen that speeds are meant for, in pixels.</summary>
    private const float UsualHeight = 1080f;

    private Transform CameraTransform => (goCamera.Exists() ? goCamera : throw new InvalidOperationException("the city has no camera")).Transform;

    /// <summary>Brings the chosen building into the middle of the view.</summary>
    public void MoveCameraToSelectBuilding()
    {
        if (!SelectBuilding.Exists() || !SelectBuilding.goRoot.Exists())
            return;
        Vector3 position = SelectBuilding.goRoot.Transform.Position, back = -CameraTransform.Forward;
        GlideCamera(position + back * ((selectCameraY - position.Y) / back.Y), 0.5f);
    }

    /// <summary>Where the middle of the screen shows the ground.</summary>
    public Vector3 GetScreenCenterPoint() => GroundSeenFrom(CameraTransform.Position);

    private Vector3 GroundSeenFrom(Vector3 position)
    {
        Vector3 forward = CameraTransform.Forward;
        return (forward.Y == 0f ? position : position - forward * (position.Y / forward.Y)).Flat(); // level: none
    }

    private void MoveCameraToForceRoot()
    {
        _savedCameraPosition = null;
        if (!SelectBuilding!.goForceCameraRoot.Exists())
            return;
        _savedCameraPosition = cameraTP is { IsPlaying: true } glide ? glide.to : CameraTransform.Position; // it may still be coming back from another one
        GlideCamera(SelectBuilding.goForceCameraRoot.Transform.Position, 1f);
    }

    private void RestoreCamera()
    {
        if (_savedCameraPosition is not { } position)
            return;
        GlideCamera(position, 1f);
        _savedCameraPosition = null;
    }

    private void GlideCamera(Vector3 target, float seconds)
    {
        if (!cameraTP.Exists())
            return;
        cameraTP.from = CameraTransform.Position;
        cameraTP.to = target;
        cameraTP.Delay = 0f;
        cameraTP.Duration = seconds;
        cameraTP.Factor = 0f;
        cameraTP.PlayForward();
        cameraTP.ResetToBeginning();
    }

    /// <summary>Goes ahead or back along the line of sight, no lower and no higher than allowed.</summary>
    private void ZoomCamera(float distance)
    {
        Vector3 forward = CameraTransform.Forward, position = CameraTransform.Position;
        Vector3 wanted = position + forward * (UsualHeight / Screen.Height * distance);
        float height = MathF.Max(cameraMoveMin, MathF.Min(cameraMoveMax, wanted.Y));
        CameraTransform.Position = height == wanted.Y ? wanted : position + forward * ((height - position.Y) / forward.Y);
        MoveCamera(sceneCamera, Vector3.Zero);
    }

    /// <summary>Moves the view, but never so far that it leaves the city.</summary>
    private void MoveCamera(Camera? camera, Vector3 movement)
    {
        if (!camera.Exists())
            return;
        Vector3 position = camera.Transform.Position + movement * (UsualHeight / Screen.Height), seen = GroundSeenFrom(position);
        float radius = MathF.Max(carmeraRadius + cameraRadiusChangeValue * CameraTransform.Position.Y, 0f);
        camera.Transform.Position = seen.Length() > radius ? position - seen + seen.Normalized() * radius : position;
    }
}
