namespace Engine.Input;

/// <summary>Something the player did. The window reports these; tests make them by hand.</summary>
/// <remarks>Positions are pixels from the window's lower left corner.</remarks>
[ForScripts]
public readonly record struct InputEvent
{
    internal InputEventKind Kind { get; private init; }

    /// <summary>The key, the mouse button, the device's own number of the finger, or a sensor's milliseconds.</summary>
    internal long Code { get; private init; }

    internal Vector3 Value { get; private init; }

    internal string? Text { get; private init; }

    internal Vector2 Position => new(Value.X, Value.Y);

    /// <param name="isRepeat">Whether it is only held long enough to type again.</param>
    public static InputEvent KeyDown(KeyCode key, bool isRepeat = false)
        => new() { Kind = isRepeat ? InputEventKind.KeyRepeat : InputEventKind.KeyDown, Code = (long)key };

    public static InputEvent KeyUp(KeyCode key) => new() { Kind = InputEventKind.KeyUp, Code = (long)key };

    /// <summary>Finished text, from keys or from an input method.</summary>
    public static InputEvent Typed(string text) => new() { Kind = InputEventKind.Typed, Text = text };

    /// <summary>Text that an input method is still composing.</summary>
    public static InputEvent Composing(string text) => new() { Kind = InputEventKind.Composing, Text = text };

    public static InputEvent MouseMoved(Vector2 position) => new() { Kind = InputEventKind.MouseMoved, Value = new(position, 0f) };

    /// <param name="button">0 left, 1 right, 2 middle.</param>
    public static InputEvent MouseDown(int button) => new() { Kind = InputEventKind.MouseDown, Code = button };

    public static InputEvent MouseUp(int button) => new() { Kind = InputEventKind.MouseUp, Code = button };

    /// <param name="notches">Sideways and up.</param>
    public static InputEvent WheelTurned(Vector2 notches) => new() { Kind = InputEventKind.WheelTurned, Value = new(notches, 0f) };

    /// <param name="finger">Any number that stays the same for one touch.</param>
    public static InputEvent TouchBegan(long finger, Vector2 position)
        => new() { Kind = InputEventKind.TouchBegan, Code = finger, Value = new(position, 0f) };

    public static InputEvent TouchMoved(long finger, Vector2 position)
        => new() { Kind = InputEventKind.TouchMoved, Code = finger, Value = new(position, 0f) };

    public static InputEvent TouchEnded(long finger) => new() { Kind = InputEventKind.TouchEnded, Code = finger };

    public static InputEvent TouchCancelled(long finger) => new() { Kind = InputEventKind.TouchCancelled, Code = finger };

    /// <param name="gravities">What the sensor felt, in units of the earth's gravity.</param>
    /// <param name="milliseconds">Time since its last reading.</param>
    public static InputEvent Accelerated(Vector3 gravities, int milliseconds = 20)
        => new() { Kind = InputEventKind.Accelerated, Code = milliseconds, Value = gravities };

    /// <param name="radians">How fast the device turns about each of its axes, in a second.</param>
    /// <param name="milliseconds">Time since the last reading.</param>
    public static InputEvent Turned(Vector3 radians, int milliseconds = 20)
        => new() { Kind = InputEventKind.Turned, Code = milliseconds, Value = radians };

    /// <summary>The window lost the keyboard: whatever is held counts as let go.</summary>
    public static InputEvent FocusLost() => new() { Kind = InputEventKind.FocusLost };
}
