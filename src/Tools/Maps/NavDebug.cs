namespace Tools.Maps;

/// <summary>Put into a scene, it shows where one can walk.</summary>
public sealed class NavDebug : NavView;
