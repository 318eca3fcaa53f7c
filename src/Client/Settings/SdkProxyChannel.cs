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
    Channel6 = 6,
    Channel7 = 7,
    Channel8 = 8,
    Channel9 = 9,
    Channel10 = 10,
    Channel11 = 11,
    Channel12 = 12,
    Channel13 = 13,
    Channel14 = 14,
    Channel15 = 15,
    Channel16 = 16,
    Channel17 = 17,
    Channel20 = 20,
}
