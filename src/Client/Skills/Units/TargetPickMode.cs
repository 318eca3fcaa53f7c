namespace Client.Skills.Units;

/// <summary>Who of those on display is to be hit.</summary>
public enum TargetPickMode
{
    Mask,
    Column,
    Row,
    Random,
}
