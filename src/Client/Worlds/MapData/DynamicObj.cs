namespace Client.Worlds.MapData;

/// <summary>Marks an object that scripts have loaded for a map.</summary>
public sealed class DynamicObj : Component;
