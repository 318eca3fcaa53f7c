namespace Tools.Levels;

public enum AreaShape
{
    Circle = 0,
    Box = 1,
}
