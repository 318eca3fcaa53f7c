namespace Client.Worlds.Skies;

/// <summary>The weather of older maps; scripts know both by name.</summary>
public sealed class WeatherManager : WeatherSwitch;
