namespace Client.Worlds.MapData;

/// <summary>What kind of thing a map loads while somebody is near. Maps may hold further numbers, which only scripts know.</summary>
public enum DynamicObjType
{
    Default = 0,

    /// <summary>Moves by itself; the map's scripts show it.</summary>
    MapAnimItem = 1,

    /// <summary>Stays in the map.</summary>
    NotDynLoad = 2,

    /// <summary>A piece of the ground.</summary>
    Dimian = 3,
}
