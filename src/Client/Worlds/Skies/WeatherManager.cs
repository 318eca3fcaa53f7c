namespace Client.Worlds.Skies;

/// <summary>The weather of older maps; scripts know both by name.</summary>
[ForScripts]
public sealed class WeatherManager : WeatherSwitch;
