using Engine.UI.Events;

namespace Client.Input;

/// <summary>Tells each frame where the <see cref="VirtualJoystick"/> on its object is held, and once when it has been let go.</summary>
public sealed class TouchJoystick : ScriptComponent
{
    private VirtualJoystick? _stick;
    private bool _wasHeld;

    /// <summary>Brings the axis: right and up.</summary>
    public UIEvent<Vector2> onMove { get; } = new();

    public UIEvent onMoveEnd { get; } = new();

    public override void OnCreate() => _stick = GetComponent<VirtualJoystick>();

    public override void OnFrame()
    {
        bool isHeld = _stick is { IsPressed: true };
        if (isHeld)
            onMove.Invoke(_stick!.JoystickAxis);
        else if (_wasHeld)
            onMoveEnd.Invoke();
        _wasHeld = isHeld;
    }
}
