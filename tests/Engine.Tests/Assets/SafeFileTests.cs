using Engine.Assets;

namespace Engine.Tests.Assets;

public sealed class SafeFileTests
{
    [Theory]
    [InlineData(null, false, "700")]
    [InlineData("755", true, "700")]
    [InlineData("555", true, "500")] // what is read-only stays so
    [InlineData("755", false, "755")]
    public void OnlyFoldersThatThePlayerHasNamedStayOpenToOthers(string? before, bool isOurs, string after)
    {
        if (OperatingSystem.IsWindows())
            return;
        string folder = Path.Combine(AppPaths.PersistentData, Guid.NewGuid().ToString());
        if (before is not null)
            Directory.CreateDirectory(folder, (UnixFileMode)Convert.ToInt32(before, 8));
        SafeFile.MakePrivate(folder, isOurs);
        Assert.Equal(after, Convert.ToString((int)File.GetUnixFileMode(folder), 8));
    }
}
