namespace Client.Skills.Acts.Events;

/// <summary>The forms of areas that a skill warns of; the numbers of the sectors are their angles.</summary>
public enum WarningShape
{
    None,
    Box,
    Circle,
    Sector45,
    Sector90,
    Sector135,
    Sector180,
}
