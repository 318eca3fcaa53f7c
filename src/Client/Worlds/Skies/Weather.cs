namespace Client.Worlds.Skies;

/// <summary>The weather of newer maps.</summary>
[ForScripts]
public sealed class Weather : WeatherSwitch;
