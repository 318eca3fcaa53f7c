namespace Tools.SkillPreview;

public enum RangeShape
{
    None = 0,
    Rectangle = 1,
    Circle = 2,
    Fan = 3,
}
