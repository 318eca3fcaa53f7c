namespace Tools.SkillPreview.Units;

/// <summary>Run.</summary>
/// <param name="Direction">The way on the ground, as long as the speed in metres a second.</param>
public sealed record SkillJoystickEventArgs(Vector3 Direction) : SkillUnitEventArgs(SkillUnitEventKind.Move);
