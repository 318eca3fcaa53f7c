namespace Engine.Input;

/// <summary>One finger on the screen, or the mouse with its left button held.</summary>
/// <param name="FingerId">Stays the same from the beginning to the end of the touch. The mouse has 0.</param>
/// <param name="Phase">What it did in this frame.</param>
/// <param name="Position">In pixels from the window's lower left corner.</param>
/// <param name="Movement">In pixels since the last frame.</param>
/// <param name="FrameTime">Seconds since the last frame.</param>
/// <param name="TapCount">1, or more for taps that follow each other quickly at one place.</param>
/// <param name="IsMouse">Whether this is the mouse, which whoever reads both must not count twice.</param>
[ForScripts]
public readonly record struct Touch(
    int FingerId, TouchPhase Phase, Vector2 Position, Vector2 Movement, float FrameTime, int TapCount, bool IsMouse);
