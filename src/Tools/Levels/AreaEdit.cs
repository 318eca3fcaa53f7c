namespace Tools.Levels;

/// <summary>Marks an object as an area for the level editor.</summary>
public sealed class AreaEdit : Component;
