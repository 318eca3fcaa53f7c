namespace Engine.Device;

/// <summary>There is no screen to open a window on, or it can't show OpenGL 3.3.</summary>
public sealed class WindowException(string message) : Exception(message);
