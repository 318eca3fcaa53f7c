namespace Engine.Device;

/// <summary>How the machine reaches the network, with the numbers that scripts see.</summary>
public enum NetworkReach
{
    None = 0,
    CarrierData = 1,
    LocalNetwork = 2,
}
