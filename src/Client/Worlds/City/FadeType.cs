namespace Client.Worlds.City;

/// <summary>What kind of surface fades in.</summary>
public enum FadeType
{
    opacity = 0,
    cutoff = 1,
    treeleaf = 2,
    transparentcutoff = 3,
}
