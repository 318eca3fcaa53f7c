namespace Client.Input;

/// <summary>A part of the screen for fingers to move on, which scenes can have beside their <see cref="TouchJoystick"/>.</summary>
public sealed class TouchPad : ScriptComponent;
