namespace Client.Res.Parking;

/// <summary>How a pool grows when it runs short.</summary>
public enum PoolGrowthMode
{
    GrowByOne = 0,

    /// <summary>By as many objects as there are.</summary>
    GrowDouble = 1,
}
