namespace Packer.Characters;

/// <summary>The bones of people, in the order in which the skin counts them. Every bone comes after its parent.</summary>
internal enum Bone
{
    Hips,
    Spine,
    Chest,
    Neck,
    Head,
    UpperArmLeft,
    ForearmLeft,
    HandLeft,
    UpperArmRight,
    ForearmRight,
    HandRight,
    ThighLeft,
    CalfLeft,
    FootLeft,
    ThighRight,
    CalfRight,
    FootRight,
    ScarfUpper,
    ScarfLower,
    Hair,
}
