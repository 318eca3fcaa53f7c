using Client.Input;

namespace Client.Cameras.Previews;

/// <summary>Goes round its target as the mouse is dragged, and nearer with the wheel.</summary>
public sealed class OrbitCamera : ScriptComponent
{
    /// <summary>From the target's feet to the point that it goes round.</summary>
    private static readonly Vector3 PivotOffset = new(0f, 1.2f, 0f);

    private float _goalYaw;
    private float _goalPitch;
    private float _yaw;
    private float _pitch;
    private float _distance;

    public Transform? target;

    /// <summary>The camera, a child of this object.</summary>
    public Transform? cam;

    /// <summary>Kept for scenes that state one.</summary>
    public Vector3 offset;

    /// <summary>Degrees for each unit of the mouse.</summary>
    public float sensitivity;

    public override void OnStart()
    {
        Vector3 angles = Transform.EulerAngles;
        _goalYaw = _yaw = angles.Y;
        _goalPitch = _pitch = angles.X;
        if (cam.Exists())
            _distance = -cam.LocalPosition.Z;
    }

    public override void OnFrame()
    {
        if (!target.Exists() || !cam.Exists())
            return;
        if (TouchInput.GetMouseButton(0))
        {
            _goalYaw += TouchInput.GetAxisRaw("Mouse X") * sensitivity;
            _goalPitch -= TouchInput.GetAxisRaw("Mouse Y") * sensitivity;
        }
        _yaw = Scalar.LerpAngle(_yaw, _goalYaw, Clock.FrameTime * 5f);
        _pitch = Scalar.LerpClamped(_pitch, _goalPitch, Clock.FrameTime * 5f);
        _distance *= 1f - TouchInput.GetAxisRaw("Mouse ScrollWheel");

        Transform.Position = target.Position + PivotOffset;
        Transform.EulerAngles = new(_pitch, _yaw, 0f);
        cam.LocalPosition = new(0f, 0f, -Scalar.LerpClamped(-cam.LocalPosition.Z, _distance, Clock.FrameTime * 20f));
    }
}
