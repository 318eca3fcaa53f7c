namespace Client.Sdk;

/// <summary>What the scripts know of a graphics processor.</summary>
[ForScripts]
public sealed class HWInfoCfgData(string gpuName, float gFlops, string chip, string model, int rankLevel)
{
    /// <summary>The model numbers that the record covers.</summary>
    public string GPUName = gpuName;
    public float GFlops = gFlops;
    public string Chip = chip;
    public string MODEL = model;
    public int RankLevel = rankLevel;
}
