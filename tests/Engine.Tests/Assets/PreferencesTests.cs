using Engine.Assets;

namespace Engine.Tests.Assets;

public sealed class PreferencesTests : IDisposable
{
    private readonly string _usualFolder = AppPaths.PersistentData;

    public PreferencesTests() => AppPaths.PersistentData = Path.Combine(_usualFolder, Guid.NewGuid().ToString());

    private string SavedFile => Path.Combine(AppPaths.PersistentData, "preferences.json");

    public void Dispose() => AppPaths.PersistentData = _usualFolder;

    [Fact]
    public void ValuesAreOnTheDiskAtOnceAndFoundByTheNextRun()
    {
        Preferences.SetInt("HasLaunched", 1);
        Preferences.SetFloat("volume", 0.25f);
        Preferences.SetFloat("nonsense", float.NaN);
        Preferences.SetString("name", "玩家 \"1\"");
        string firstRun = AppPaths.PersistentData;

        AppPaths.PersistentData = _usualFolder; // forgets what was loaded
        Assert.False(Preferences.HasKey("HasLaunched"));
        AppPaths.PersistentData = firstRun;
        Assert.Equal((1, 0.25f, "玩家 \"1\""), (Preferences.GetInt("HasLaunched"), Preferences.GetFloat("volume"), Preferences.GetString("name")));
        Assert.Equal(7, Preferences.GetInt("name", 7)); // another kind of value
        Assert.Single(Directory.GetFiles(firstRun));
    }

    [Fact]
    public void ADamagedFileStartsAnew()
    {
        File.WriteAllText(SavedFile, "{ \"a\": 1");
        Assert.Equal(0, Preferences.GetInt("a"));
        Preferences.SetInt("b", 2);
        Assert.Contains("\"b\": 2", File.ReadAllText(SavedFile));
    }
}
