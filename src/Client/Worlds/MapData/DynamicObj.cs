namespace Client.Worlds.MapData;

/// <summary>Marks an object that scripts have loaded for a map.</summary>
[ForScripts]
public sealed class DynamicObj : Component;
