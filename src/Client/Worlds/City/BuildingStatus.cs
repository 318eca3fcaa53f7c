namespace Client.Worlds.City;

/// <summary>How a building stands to the ground.</summary>
public enum BuildingStatus
{
    /// <summary>Not placed.</summary>
    None = 0,

    /// <summary>Placed; its cells are taken.</summary>
    Landed = 1,

    /// <summary>Placed and chosen.</summary>
    Select = 2,

    /// <summary>Being moved; its cells are free.</summary>
    Move = 3,
}
