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

    /// <remarks>Nobody could let go of it later.</remarks>
    public override void OnDisable() => EndMove();

    public override void OnFrame()
    {
        if (_stick is not { IsPressed: true })
        {
            EndMove();
            return;
        }
        _wasHeld = true;
        onMove.Invoke(_stick.JoystickAxis);
    }

    private void EndMove()
    {
        if (!_wasHeld)
            return;
        _wasHeld = false;
        onMoveEnd.Invoke();
    }
}
