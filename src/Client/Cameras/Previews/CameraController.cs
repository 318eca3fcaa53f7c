using Client.Input;
using Engine.Input;

namespace Client.Cameras.Previews;

/// <summary>Flies freely by keys and mouse, for scenes that developers look at.</summary>
public sealed class CameraController : ScriptComponent
{
    private const int LeftButton = 0, RightButton = 1, MiddleButton = 2;

    /// <summary>Units a second for the keys.</summary>
    public float moveSpeed = 5f;

    public float ZoomSpeed = 10f;

    /// <summary>Units for each unit of the mouse while the middle button is held.</summary>
    public float MovingSpeed = 0.5f;

    /// <summary>Degrees for each unit of the mouse.</summary>
    public float RotateSpeed = 1f;

    /// <summary>From the camera to the point that it goes round.</summary>
    public float distance = 30f;

    public override void OnFrame()
    {
        Vector3 forward = Transform.Forward, right = Transform.Right;
        Vector2 mouse = new(TouchInput.GetAxisRaw("Mouse X"), TouchInput.GetAxisRaw("Mouse Y"));
        float wheel = TouchInput.GetAxisRaw("Mouse ScrollWheel");

        Transform.Translate(new(TouchInput.GetAxisRaw("Horizontal"), 0f, TouchInput.GetAxisRaw("Vertical")));
        if (TouchInput.GetMouseButton(MiddleButton))
            Transform.Position += Rotations.FromEuler(0f, Transform.EulerAngles.Y, 0f).Rotate(new Vector3(-mouse.X, 0f, -mouse.Y) * MovingSpeed);
        if (wheel != 0f)
        {
            Transform.Translate(new(0f, 0f, wheel * ZoomSpeed));
            distance -= wheel * ZoomSpeed;
        }
        if (TouchInput.GetMouseButton(LeftButton) || TouchInput.GetMouseButton(RightButton))
            Orbit(mouse * RotateSpeed);
        Transform.Position += (forward * Held(KeyCode.W, KeyCode.S) + right * Held(KeyCode.D, KeyCode.A) + Axis.Up * Held(KeyCode.E, KeyCode.Q))
            * (moveSpeed * Clock.FrameTime);
    }

    private void Orbit(Vector2 degrees)
    {
        Vector3 pivot = Transform.Position + Transform.Forward * distance;
        Transform.Rotate(new(0f, degrees.X, 0f), Space.World);
        Transform.Rotate(new(-degrees.Y, 0f, 0f));
        Transform.Position = pivot - Transform.Forward * distance;
    }

    private static float Held(KeyCode more, KeyCode less) => (TouchInput.GetKey(more) ? 1f : 0f) - (TouchInput.GetKey(less) ? 1f : 0f);
}
