namespace Client.Worlds.Skies;

/// <summary>The weather of newer maps.</summary>
public sealed class Weather : WeatherSwitch;
