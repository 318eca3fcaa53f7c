using Client.Core;
using Client.Input;
using Client.UI;
using Engine.Collisions;

namespace Client.Cameras.Modes;

/// <summary>Looks down on the land: the stick moves it, drags turn it, and it keeps its height above the ground.</summary>
[ForScripts]
public sealed class MainCameraThirdView : CameraCtrlBased
{
    /// <summary>Units a second for a stick that is held all the way.</summary>
    private const float StickSpeed = -20f;

    /// <summary>Where the search for the ground begins, and how deep it goes.</summary>
    private const float ProbeHeight = 200f, ProbeLength = 400f;

    private Vector3 _areaMinimum;
    private Vector3 _areaMaximum;
    private float _smoothXSpeed;
    private float _smoothZSpeed;
    private float _yawInput;
    private float _yawRate;

    public MainCameraThirdView() => (transform.Position, transform.EulerAngles) = (new(0f, 30f, 0f), new(60f, 90f, 0f));

    /// <summary>Off until somebody wants this view.</summary>
    public override bool enable { get; set; }

    /// <summary>The stick that steers the view.</summary>
    public VirtualJoystick? joystick => GUIRoot.FindJoystick();

    /// <summary>Above the ground.</summary>
    public float camHeight { get; set; } = 15f;

    public float xSpeed { get; set; }

    public float zSpeed { get; set; }

    public override void OnSetTouchDeltaX(float delta) => _yawInput = MathF.Sign(delta);

    /// <summary>Sets how far the view may go; only x and z count.</summary>
    public void SetArea(Vector3 minimum, Vector3 maximum)
    {
        if (minimum.X > maximum.X || minimum.Z > maximum.Z)
        {
            Log.Warning("边界范围设置错误");
            (minimum, maximum) = (Vector3.Min(minimum, maximum), Vector3.Max(minimum, maximum));
        }
        (_areaMinimum, _areaMaximum) = (minimum, maximum);
    }

    public override void ForcePosition()
    {
        transform.Position = MainCamera.Instance.camMain.transform.Position;
        transform.EulerAngles = new(45f, 0f, 0f);
    }

    public override void OnLateTick(float seconds, Vector3 shakeOffset)
    {
        if (joystick is { } stick)
            (xSpeed, zSpeed) = (stick.JoystickAxis.X * StickSpeed, stick.JoystickAxis.Y * StickSpeed);
        if (!enable || !transform.Exists() || seconds <= 0f)
            return;
        Turn(seconds);
        transform.Position = OnGround(ClampToArea(transform.Position, Move(seconds)));
    }

    private void Turn(float seconds)
    {
        _yawRate = Scalar.LerpClamped(_yawRate, _yawInput, Clock.FrameTime * 6f);
        _yawInput = Scalar.LerpClamped(_yawInput, 0f, seconds * 10f);
        transform.Rotate(new(0f, _yawRate * 3f, 0f), Space.World);
    }

    private Vector3 Move(float seconds)
    {
        float fraction = Clock.FrameTime * 10f;
        xSpeed = Scalar.LerpClamped(xSpeed, 0f, fraction);
        zSpeed = Scalar.LerpClamped(zSpeed, 0f, fraction);
        _smoothXSpeed = Scalar.LerpClamped(_smoothXSpeed, xSpeed, fraction);
        _smoothZSpeed = Scalar.LerpClamped(_smoothZSpeed, zSpeed, fraction);
        Vector3 right = transform.Right.Flat().Normalized(), forward = transform.Forward.Flat().Normalized();
        return (right * -_smoothXSpeed + forward * -_smoothZSpeed) * seconds;
    }

    private Vector3 ClampToArea(Vector3 from, Vector3 move)
    {
        Vector3 to = from + move;
        return to with
        {
            X = ClampToRange(to.X, move.X, _areaMinimum.X, _areaMaximum.X),
            Z = ClampToRange(to.Z, move.Z, _areaMinimum.Z, _areaMaximum.Z),
        };
    }

    /// <summary>Stops at an edge on the way out; the way back in is free, wherever it starts.</summary>
    private static float ClampToRange(float position, float move, float minimum, float maximum)
        => move > 0f ? MathF.Min(position, maximum) : move < 0f ? MathF.Max(position, minimum) : position;

    private Vector3 OnGround(Vector3 position)
    {
        Vector3 above = position with { Y = ProbeHeight };
        return Physics.RayCast(above, -Axis.Up, out RayHit hit, ProbeLength, 1 << GameLayers.Terrain)
            ? position with { Y = hit.Point.Y + camHeight }
            : position;
    }
}
