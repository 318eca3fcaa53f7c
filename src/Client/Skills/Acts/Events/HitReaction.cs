namespace Client.Skills.Acts.Events;

/// <summary>What somebody does who is hit.</summary>
public enum HitReaction
{
    NoReaction,
    Hit,
    HitFlyA,
    HitFlyB,
    HitFlyC,
    HitFlyD,
}
