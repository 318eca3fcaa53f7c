using Client.Input;
using Engine.Rendering.Views;

namespace Client.Actors.Behaviours;

/// <summary>Moves the player's own actor by the stick on the screen, as the main camera sees it.</summary>
public sealed class HPJoystickMoveBehavior() : HPSteeredMoveBehavior(ObjectBehaviorKind.HPJoystickMove)
{
    private Camera? View => field.Exists() ? field : field = GameObject.Find("/Main Camera Root/Main Camera")?.GetComponent<Camera>();

    protected override Vector3 DirectionOf(VirtualJoystick joystick) => View is { } camera ? joystick.DirectionFor(camera) : default;
}
