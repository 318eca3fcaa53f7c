namespace Client.Worlds.City;

/// <summary>What the player is doing in the city; scripts hear the number.</summary>
[ForScripts]
public enum BuildStatus
{
    Idle = 0,
    Selected = 1,
    Moving = 2,

    /// <summary>The camera stands at the chosen building, and nothing can be touched.</summary>
    Forced = 3,
}
