using Client.Input;

namespace Client.Actors.Behaviours;

/// <summary>Lets the player's own actor run ahead, wherever it looks, during a skill.</summary>
public sealed class HPSkillAutoMoveBehavior() : HPSteeredMoveBehavior(ObjectBehaviorKind.HPSkillAutoMove)
{
    protected override Vector3 DirectionOf(VirtualJoystick joystick) => Body!.Forward;
}
