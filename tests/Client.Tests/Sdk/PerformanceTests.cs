/*
 * Checks that a GPU name is graded by its family and number against a small table.
 */
using Client.Sdk;

namespace Client.Tests.Sdk;

public sealed class PerformanceTests
{
    /// <summary>
    /// The last argument is the rank expected on a match; "530,540" lists two numbers for one
    /// entry, and the null entry must be skipped.
    /// </summary>
    private static readonly HWInfoCfgData?[] Known = [null, new("530,540", 0f, "", "", 3), new("ge8320", 0f, "", "", 2), new("76", 0f, "", "", 4)];

    [Theory]
    [InlineData("Adreno (TM) 530", 3)]
    [InlineData("Adreno (TM) 999", 1)]
    [InlineData("PowerVR Rogue GE8320", 2)]
    [InlineData("Mali-G76 MC16", 4)]
    [InlineData("Mali-76 on Adreno 530", 3)]
    [InlineData("NVIDIA Tegra", 5000)]
    [InlineData("GeForce ULP", 1)]
    [InlineData("Some desktop card", 0)]
    public void GradesByFamilyAndNumber(string gpu, int rank) => Assert.Equal(rank, Performance.GradeGpu(gpu, Known));
}
