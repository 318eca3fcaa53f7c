using System.Runtime.InteropServices;
using Engine.Device;

namespace Engine.Input;

/// <summary>What the player does with keyboard, mouse, touch screen and sensors. Stands still during a frame.</summary>
/// <remarks>
/// The left mouse button is also a touch, and the first finger on a touch screen also moves the pointer and presses the
/// left button, so the game may read whichever it likes. Positions are pixels from the window's lower left corner.
/// </remarks>
[ForScripts]
public static class UserInput
{
    /// <summary>What one notch of the wheel counts on the axis "Mouse ScrollWheel".</summary>
    private const float WheelNotch = 0.1f;

    /// <summary>What one pixel counts on the axes "Mouse X" and "Mouse Y".</summary>
    private const float MousePixel = 0.05f;

    public static KeyModifiers Modifiers => Now.Modifiers;

    public static Vector2 MousePosition => Now.MousePosition;

    /// <summary>Pixels since the last frame.</summary>
    public static Vector2 MouseMovement => Now.MouseMovement;

    /// <summary>Notches since the last frame: sideways and up.</summary>
    public static Vector2 Wheel => Now.Wheel;

    public static int TouchCount => Now.Tracker.Touches.Length;

    /// <summary>The touches of this frame, valid until the next.</summary>
    public static ReadOnlySpan<Touch> Touches => Now.Tracker.Touches;

    /// <summary>The text typed in this frame.</summary>
    public static string TypedText => Now.TypedText;

    /// <summary>Keys with their repeats and typed text in their order, for text fields. Valid until the next frame.</summary>
    public static ReadOnlySpan<KeyStroke> KeyStrokes => CollectionsMarshal.AsSpan(Now.Strokes);

    /// <summary>Set by the text field that has the focus: text is only typed, and composed, while this is on.</summary>
    public static bool IsTyping { get => Now.IsTyping; set => Now.IsTyping = value; }

    public static ImeMode ImeMode { get => Now.ImeMode; set => Now.ImeMode = value; }

    /// <summary>Where the text cursor is, so that the input method can show its choices beside it.</summary>
    public static Vector2 ImeCursorPosition { get => Now.ImeCursorPosition; set => ShowImeAt(value, value); }

    /// <summary>What an input method is composing at the moment.</summary>
    public static string CompositionText => Now.CompositionText;

    /// <summary>In units of the earth's gravity; points down at rest.</summary>
    public static Vector3 Acceleration => Now.Acceleration;

    /// <summary>The sensor's readings since the last frame, valid until the next.</summary>
    public static ReadOnlySpan<AccelerationSample> AccelerationSamples => CollectionsMarshal.AsSpan(Now.Samples);

    /// <summary>Whether sensor readings follow the way the screen is held. A desktop screen is held one way.</summary>
    public static bool CompensatesSensors { get => Now.CompensatesSensors; set => Now.CompensatesSensors = value; }

    public static Gyroscope Gyroscope => Now.Gyroscope;

    /// <summary>Those that are plugged in at the moment, whatever world runs.</summary>
    public static string[] JoystickNames => GameWindow.Current?.JoystickNames ?? [];

    /// <summary>How high the text cursor is, in pixels: the input method's choices stand below or above it.</summary>
    internal static float ImeCursorHeight => Now.ImeCursorHeight;

    /// <summary>Whether the input method has to forget what it composes.</summary>
    internal static bool EndsComposition => Now.EndsComposition;

    private static PlayerInput Now => World.Current.Input;

    public static bool IsHeld(KeyCode key) => Now.Keys.IsHeld((int)key);

    /// <summary>Whether the key was pressed in this frame.</summary>
    public static bool WentDown(KeyCode key) => Now.Keys.WentDown((int)key);

    /// <summary>Whether the key was let go in this frame.</summary>
    public static bool WentUp(KeyCode key) => Now.Keys.WentUp((int)key);

    /// <param name="button">0 left, 1 right, 2 middle.</param>
    public static bool IsButtonHeld(int button) => Now.Buttons.IsHeld(button);

    public static bool ButtonWentDown(int button) => Now.Buttons.WentDown(button);

    public static bool ButtonWentUp(int button) => Now.Buttons.WentUp(button);

    /// <summary>Whether a button named by its purpose was pressed in this frame: "Submit", "Cancel" or "Jump".</summary>
    public static bool NamedButtonWentDown(string name) => name switch
    {
        "Submit" => WentDown(KeyCode.Return) || WentDown(KeyCode.KeypadEnter),
        "Cancel" => WentDown(KeyCode.Escape),
        "Jump" => WentDown(KeyCode.Space),
        _ => throw new ArgumentException($"there is no button \"{name}\"", nameof(name)),
    };

    public static Touch GetTouch(int index) => Now.Tracker.Touches[index];

    /// <summary>An axis by its name: "Horizontal" and "Vertical" from -1 to 1, "Mouse X", "Mouse Y" and "Mouse ScrollWheel".</summary>
    public static float GetAxis(string name) => name switch
    {
        "Horizontal" => Direction(KeyCode.Left, KeyCode.A, KeyCode.Right, KeyCode.D),
        "Vertical" => Direction(KeyCode.Down, KeyCode.S, KeyCode.Up, KeyCode.W),
        "Mouse X" => MouseMovement.X * MousePixel,
        "Mouse Y" => MouseMovement.Y * MousePixel,
        "Mouse ScrollWheel" => Wheel.Y * WheelNotch,
        _ => throw new ArgumentException($"there is no axis \"{name}\"", nameof(name)),
    };

    /// <summary>Forgets what is held: each key and button has to be pressed anew.</summary>
    public static void ResetAxes() => Now.ResetAxes();

    /// <summary>Takes note of something the player did; the game sees it from the next frame on.</summary>
    public static void Feed(InputEvent input) => Now.Feed(input);

    /// <summary>Stands in for a shake of the device where there is no sensor: a quarter of a second to and fro, then at rest.</summary>
    public static void ShakeDevice()
    {
        for (int i = 0; i < 12; i++)
        {
            Feed(InputEvent.Accelerated(new Vector3(i % 2 == 0 ? 2f : -2f, -1f, 0f)));
            Feed(InputEvent.Turned(new Vector3(1f, i % 3 == 0 ? -3f : 3f, 0f)));
        }
        Feed(InputEvent.Accelerated(-Axis.Up));
        Feed(InputEvent.Turned(Vector3.Zero));
    }

    /// <summary>Takes the word that an input method is still composing, for the field that is being left; the next one begins without it.</summary>
    internal static string TakeComposition() => Now.TakeComposition();

    /// <summary>Tells the input method where the lower and the upper end of the text cursor are.</summary>
    internal static void ShowImeAt(Vector2 foot, Vector2 head) => (Now.ImeCursorPosition, Now.ImeCursorHeight) = (foot, head.Y - foot.Y);

    private static float Direction(KeyCode less, KeyCode lessToo, KeyCode more, KeyCode moreToo)
        => (IsHeld(more) || IsHeld(moreToo) ? 1f : 0f) - (IsHeld(less) || IsHeld(lessToo) ? 1f : 0f);
}
