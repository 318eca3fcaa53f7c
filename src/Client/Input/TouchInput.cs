/*
 * Hands queries on to UserInput, but touchCount, touches and GetTouch look at a switch first,
 * which SetSimulate sets. While it is on, these three report no fingers, whereas mouse, keys, axes
 * and sensors still come through. Callers that choose between finger and mouse by touchCount
 * therefore turn to the mouse on their own.
 */
using Engine.Input;

namespace Client.Input;

/// <summary>The client's way to touches, mouse and keys: one switch takes the touches away, as for a recorded run.</summary>
public static class TouchInput
{
    private static readonly PerWorld<bool> IsSimulated = new();

    public static int touchCount => IsSimulated.Value ? 0 : UserInput.TouchCount;

    /// <summary>
    /// Has to agree with touchCount: an empty span while the switch is on, so that loops over it do
    /// nothing.
    /// </summary>
    public static ReadOnlySpan<Touch> touches => IsSimulated.Value ? [] : UserInput.Touches;

    public static Vector2 mousePosition => UserInput.MousePosition;

    /// <summary>What was typed in this frame.</summary>
    public static string inputString => UserInput.TypedText;

    public static ImeMode imeCompositionMode { get => UserInput.ImeMode; set => UserInput.ImeMode = value; }

    public static Vector2 compositionCursorPos
    {
        get => UserInput.ImeCursorPosition;
        set => UserInput.ImeCursorPosition = value;
    }

    public static bool compensateSensors { set => UserInput.CompensatesSensors = value; }

    public static ReadOnlySpan<AccelerationSample> accelerationEvents => UserInput.AccelerationSamples;

    public static Gyroscope gyro => UserInput.Gyroscope;

    /// <summary>On: the device's touches don't count.</summary>
    public static void SetSimulate(bool on) => IsSimulated.Value = on;

    /// <summary>
    /// While the switch is on, any index gives a default Touch and no error. Its phase and position
    /// are then mere zero values, so ask touchCount before relying on them.
    /// </summary>
    public static Touch GetTouch(int index) => IsSimulated.Value ? default : UserInput.GetTouch(index);

    public static float GetAxisRaw(string name) => UserInput.GetAxis(name);

    public static bool GetButtonDown(string name) => UserInput.NamedButtonWentDown(name);

    public static bool GetMouseButton(int button) => UserInput.IsButtonHeld(button);

    public static bool GetMouseButtonDown(int button) => UserInput.ButtonWentDown(button);

    public static bool GetMouseButtonUp(int button) => UserInput.ButtonWentUp(button);

    public static bool GetKey(KeyCode key) => UserInput.IsHeld(key);

    public static bool GetKeyDown(KeyCode key) => UserInput.WentDown(key);

    public static bool GetKeyUp(KeyCode key) => UserInput.WentUp(key);

    public static string[] GetJoystickNames() => UserInput.JoystickNames;

    public static void ResetInputAxes() => UserInput.ResetAxes();
}
