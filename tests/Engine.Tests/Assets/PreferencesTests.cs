using System.Text;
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
    public void NumbersAnswerTheSameBeforeAndAfterARestart()
    {
        Preferences.SetInt("whole", 3);
        Preferences.SetFloat("level", 4f);
        Preferences.SetFloat("share", 0.1f);
        string run = AppPaths.PersistentData;
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal((3f, 4, 7, 0.1f), (Preferences.GetFloat("whole"), Preferences.GetInt("level"), Preferences.GetInt("share", 7), Preferences.GetFloat("share")));
            AppPaths.PersistentData = _usualFolder;
            Preferences.HasKey("whole"); // forgets what was loaded
            AppPaths.PersistentData = run;
        }
    }

    [Theory]
    [InlineData("{ \"a\": 1")]
    [InlineData("{ \"a\": 1, \"a\": 2 }")]
    [InlineData("{ \"a\": \"\xFF\" }")]
    [InlineData("{ \"a\": \"\\uD800\" }")]
    [InlineData("{ \"\\uD800\": 1 }")]
    [InlineData("7")]
    public void ADamagedFileIsSetAside(string content)
    {
        File.WriteAllText(SavedFile, content, Encoding.Latin1);
        Assert.Equal("", Preferences.GetString("a"));
        Preferences.SetInt("b", 2);
        Assert.Contains("\"b\": 2", File.ReadAllText(SavedFile));
        Assert.Equal(content, File.ReadAllText(SavedFile + ".damaged", Encoding.Latin1));
    }

    [Fact]
    public void SavingClearsWhatKilledProgramsLeft()
    {
        string abandoned = $"{SavedFile}.{Guid.NewGuid():N}.tmp", underWay = $"{SavedFile}.{Guid.NewGuid():N}.tmp";
        File.WriteAllText(abandoned, "");
        File.WriteAllText(underWay, "");
        File.SetLastWriteTimeUtc(abandoned, DateTime.UtcNow.AddHours(-1));
        Preferences.SetInt("a", 1);
        Assert.Equal([SavedFile, underWay], Directory.GetFiles(AppPaths.PersistentData).Order());
    }
}
