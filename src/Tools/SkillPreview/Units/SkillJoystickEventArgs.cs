namespace Tools.SkillPreview.Units;

/// <summary>Run.</summary>
/// <param name="direction">The way on the ground, as long as the speed in metres a second.</param>
public sealed class SkillJoystickEventArgs(Vector3 direction) : SkillUnitEventArgs(SkillUnitEventKind.Move)
{
    public Vector3 Direction { get; } = direction;
}
