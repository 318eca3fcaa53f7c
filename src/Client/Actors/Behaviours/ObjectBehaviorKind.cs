namespace Client.Actors.Behaviours;

/// <summary>The kinds of actor behaviours. Scripts use the numbers.</summary>
[ForScripts]
public enum ObjectBehaviorKind
{
    None = -1,
    Move = 0,
    HPMove = 1,
    Turn = 2,
    JumpArc = 3,
    Charge = 4,
    HPJoystickMove = 5,
    HPArcMove = 6,
    HPAutoMove = 7,
    FlyMove = 8,
    ShadowMove = 9,
    HitFly = 10,
    HPSkillAutoMove = 11,

    /// <summary>How many there are; a new kind takes this number, and this one the next.</summary>
    Count = 12,
}
