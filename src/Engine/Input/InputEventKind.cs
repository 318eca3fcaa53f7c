/*
 * Selects how PlayerInput reads an event's Code, Value and Text, and when it waits.
 */
namespace Engine.Input;

internal enum InputEventKind
{
    KeyDown,
    KeyRepeat,
    KeyUp,
    Typed,
    Composing,
    MouseMoved,
    MouseDown,
    MouseUp,
    WheelTurned,
    TouchBegan,
    TouchMoved,
    TouchEnded,
    TouchCancelled,
    Accelerated,
    Turned,
    FocusLost,
}
