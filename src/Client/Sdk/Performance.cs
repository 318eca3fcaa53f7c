namespace Client.Sdk;

/// <summary>Grades the device by its graphics processor, for the quality settings of the scripts.</summary>
[ForScripts]
public static class Performance
{
    private const int Unknown = -1;

    /// <summary>The rank of a processor of a known family that no record covers.</summary>
    private const int LowestRank = 1;
    private const int UnnumberedTegraRank = 5000;

    private static readonly PerWorld<float> EffectRank = new(static () => 1f);
    private static int _rank = Unknown; // of the device, which stays

    /// <summary>Effects make fewer particles while this is below 1.</summary>
    public static float FXRank { get => EffectRank.Value; set => EffectRank.Value = value; }

    /// <summary>The device's rank. Worked out once: later tables aren't looked at.</summary>
    public static int getRank(HWInfoCfgData?[] known)
    {
        if (_rank == Unknown)
            _rank = estimateRank(known);
        return _rank;
    }

    public static int estimateRank(HWInfoCfgData?[] known) => GradeGpu(SysInfo.getGPUDeviceName(), known);

    internal static int GradeGpu(string gpuName, HWInfoCfgData?[] known)
    {
        string name = gpuName.ToLowerInvariant();
        if (name.Contains("powervr") || name.Contains("power vr"))
            return FindRank(NumberAfter(name, "vr"), known);
        if (name.Contains("adreno"))
            return FindRank(NumberAfter(name, "adreno"), known);
        if (name.Contains("tegra"))
            return NumberAfter(name, "tegra") is > 0 and int number ? FindRank(number, known) : UnnumberedTegraRank;
        if (name.Contains("geforce"))
            return LowestRank;
        if (name.Contains("mali"))
            return FindRank(NumberAfter(name, "mali"), known);
        return name.Contains("gc") ? FindRank(NumberAfter(name, "gc"), known) : 0;
    }

    private static int NumberAfter(string name, string family)
    {
        int index = name.IndexOf(family, StringComparison.Ordinal) + family.Length;
        return SysInfo.ParseIntAt(name, ref index);
    }

    private static int FindRank(int number, HWInfoCfgData?[] known)
    {
        string text = number.ToString();
        int rank = known.FirstOrDefault(record => record?.GPUName?.Contains(text) == true)?.RankLevel ?? Unknown;
        return rank == Unknown ? LowestRank : rank;
    }
}
