namespace Client.Worlds.MapData;

/// <summary>What kind of thing a map loads while somebody is near.</summary>
public enum DynamicObjType
{
    Default = 0,

    /// <summary>Moves by itself; the map's scripts show it.</summary>
    MapAnimItem = 1,

    /// <summary>Stays in the map.</summary>
    NotDynLoad = 2,

    /// <summary>A piece of the ground.</summary>
    Dimian = 3,

    /// <summary>What this is, only scripts know.</summary>
    Special = 4,

    /// <summary>Loaded and unloaded like the rest, but never counted among what is there.</summary>
    Uncounted = 5,

    /// <inheritdoc cref="Special"/>
    OtherSpecial = 6,
}
