namespace Client.Settings;

/// <summary>The channel SDK that the build was made for.</summary>
public enum SdkProxyChannel
{
    None = 0,
    Rquell = 1,
    Oz = 2,
    Zephwyn = 3,
    Kiro = 4,
    Channel5 = 5,
    U8 = 6,
    Brakka = 7,
    Korea = 8,
    Tavren = 9,
    Solvig = 10,
    Eskar = 11,
    Pelu = 12,
    Morlane = 13,
    Vistor = 14,
    Morlane2 = 15,
    Dunmor = 16,
    Tavren2 = 17,
    Channel20 = 20,
}
