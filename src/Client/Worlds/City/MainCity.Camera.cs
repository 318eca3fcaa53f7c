using Engine.Device;
using Engine.Rendering.Views;

namespace Client.Worlds.City;

/// <remarks>The ground lies at the height of the city; <see cref="GetScreenCenterPoint"/> alone takes it for 0.</remarks>
public sealed partial class MainCity
{
    /// <summary>The height of the screen that speeds are meant for, in pixels.</summary>
    private const float UsualHeight = 1080f;

    /// <summary>How steeply one looks down at what <see cref="holdsGround"/> holds, at least: the horizon is too far away.</summary>
    private const float LeastSlope = 0.2f;

    /// <summary>How much a pixel counts: more where fewer of them show the same.</summary>
    private static float PixelScale => UsualHeight / Screen.Height;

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

    /// <summary>Where a point of the screen shows the ground.</summary>
    private Vector3 GroundUnder(Vector2 point)
    {
        Ray ray = RayThrough(point);
        return ray.PointAt((ray.Origin.Y - Transform.Position.Y) / MathF.Max(-ray.Direction.Y, LeastSlope));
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

    /// <summary>Goes ahead or back along a line of sight, no lower and no higher than allowed.</summary>
    private void ZoomCamera(Vector3 forward, float distance)
    {
        Vector3 position = CameraTransform.Position, wanted = position + forward * distance;
        float height = MathF.Max(cameraMoveMin, MathF.Min(cameraMoveMax, wanted.Y));
        CameraTransform.Position = height == wanted.Y ? wanted : position + forward * ((height - position.Y) / forward.Y);
        MoveCamera(sceneCamera, Vector3.Zero);
    }

    /// <summary>Moves the view, but never so far that it leaves the city.</summary>
    private void MoveCamera(Camera? camera, Vector3 movement)
    {
        if (!camera.Exists())
            return;
        Vector3 position = camera.Transform.Position + movement, seen = GroundSeenFrom(position - Axis.Up * Transform.Position.Y);
        float radius = MathF.Max(carmeraRadius + cameraRadiusChangeValue * CameraTransform.Position.Y, 0f);
        camera.Transform.Position = seen.Length() > radius ? position - seen + seen.Normalized() * radius : position;
    }
}
