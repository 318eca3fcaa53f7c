namespace Tools.SkillPreview;

/// <summary>Whom a hit is meant for. The sheets know 1 to 5; the preview only tells this one from the others.</summary>
public enum TargetSide
{
    Opponents = 2,
}
