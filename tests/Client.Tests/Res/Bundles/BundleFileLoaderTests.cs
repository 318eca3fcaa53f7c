using Client.Core.Files;
using Client.Res.Bundles;
using Client.Res.Files;
using Engine.Assets;
using HLVEngine.Packages;

namespace Client.Tests.Res.Bundles;

public sealed class BundleFileLoaderTests : IDisposable
{
    private readonly ResourceWorld _world = new();

    public void Dispose() => _world.Dispose();

    private string Split(string path) => Path.Join(_world.Folder, "split", path);

    [Fact]
    public void SplitBundleIsReadFromItsCopyUntilThatIsDamagedOrThePackagesChange()
    {
        WritePackage("old");
        Assert.Equal(("old", true), Load("arts/a.txt.qvrext"));
        byte[] header = File.ReadAllBytes(Split("arts/a.txt.qvrext.dep"));
        Assert.Equal([1, 0, 0, 0, 0, 0, 0, 0, 4, 0, 0, 0, 0, 0, 0, 0], header);

        File.WriteAllBytes(Split("arts/a.txt.qvrext"), [1, 2, 3]);
        Assert.Equal(("old", false), Load("arts/a.txt.qvrext"));
        Assert.Equal(("old", true), Load("arts/a.txt.qvrext"));
        File.Delete(Split("arts/a.txt.qvrext.dep"));
        Assert.Equal(("old", true), Load("arts/a.txt.qvrext"));

        WritePackage("new");
        Assert.Equal(("new", true), Load("arts/a.txt.qvrext"));
        Assert.Equal("new", (_world.Load("arts/a.txt.qvrext") as FileAsset)?.Text);
    }

    [Fact]
    public void CacheOfAnotherGameWithNewerPackagesIsLeftToIt()
    {
        WritePackage("old");
        Assert.Equal(("old", true), Load("arts/a.txt.qvrext"));
        File.WriteAllText(Split("packages.stamp"), "newer");
        Assert.Equal(("old", false), Load("arts/a.txt.qvrext"));
        Assert.False(File.Exists(Split("arts/a.txt.qvrext")));
    }

    [Fact]
    public void DamagedContentOfACopyIsReadFromThePackageAtOnce()
    {
        _world.Write("a.txt.qvrext", "a.txt", "text", flags: BundleHeaderReader.SplitCache);
        Assert.Equal(("text", true), Load("a.txt.qvrext"));
        byte[] copy = File.ReadAllBytes(Split("a.txt.qvrext"));
        copy[^1] ^= 1;
        File.WriteAllBytes(Split("a.txt.qvrext"), copy);
        Assert.Equal("text", (_world.Load("a.txt.qvrext") as FileAsset)?.Text);

        ResourceCache.Clear();
        byte[] whole = File.ReadAllBytes(Path.Join(_world.Folder, "a.txt.qvrext"));
        whole[^1] ^= 1;
        _world.WriteFile("a.txt.qvrext", whole); // now the original is damaged too
        Assert.Null(_world.Load("a.txt.qvrext"));
    }

    [Fact]
    public void NothingOutsideTheCacheIsOpenedAndACopyThatTheDiskRefusesDoesNotCostTheBundle()
    {
        _world.Write("x/a.txt.qvrext", "a.txt", "text", flags: BundleHeaderReader.SplitCache);
        Assert.Equal(("text", true), Load("x/a.txt.qvrext"));
        File.Move(Split("x/a.txt.qvrext"), Path.Join(_world.Folder, "b"));
        File.Move(Split("x/a.txt.qvrext.dep"), Path.Join(_world.Folder, "b.dep"));
        Assert.Equal((null, false), Load("../b"));

        Directory.CreateDirectory(Split("x/a.txt.qvrext"));
        File.WriteAllText(Split("x/a.txt.qvrext/full"), "");
        Assert.Equal(("text", false), Load("x/a.txt.qvrext"));
    }

    [Fact]
    public void HalfACopyIsNone()
    {
        string file = Path.Join(_world.Folder, "copy");
        Assert.Throws<IOException>(() => BundleFileLoader.WriteStreamToFile(file, new MemoryStream(new byte[3000]), 3001));
        Assert.False(File.Exists(file));
        BundleFileLoader.WriteStreamToFile(file, new MemoryStream(new byte[3000]), 3000);
        Assert.Equal(3000, new FileInfo(file).Length);
    }

    [Fact]
    public void LoadsUnderWayAreAnsweredWhenTheFileLoaderIsDestroyed()
    {
        for (int i = 0; i < 20; i++)
            _world.Write($"{i}.txt.qvrext", "a.txt", "text");
        int answers = 0;
        for (int i = 0; i < 20; i++)
            BundleFileLoader.LoadBundleAsync($"{i}.txt.qvrext", syncIO: false, createImmediate: false, (_, _, _) => answers++);
        FileLoader.Instance.GameObject.DestroyNow();
        _world.RunUntil(() => answers == 20);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void CutBundleIsAnsweredOnceWithNothingOnEveryRoad(bool syncIO)
    {
        _world.Write("a.txt.qvrext", "a.txt", "text", 4, 0, ("", "b"), ("", "c"));
        byte[] whole = File.ReadAllBytes(Path.Join(_world.Folder, "a.txt.qvrext"));
        for (int length = 0; length < whole.Length; length += 3)
        {
            _world.WriteFile("a.txt.qvrext", whole[..length]);
            Assert.Null(Load("a.txt.qvrext", syncIO).Text);
        }
        byte[] wild = [.. whole];
        BitConverter.GetBytes(int.MaxValue).CopyTo(wild, 12);
        _world.WriteFile("a.txt.qvrext", wild);
        Assert.Null(Load("a.txt.qvrext", syncIO).Text);
        int answers = 0;
        BundleFileLoader.LoadBundleSync("a.txt.qvrext", (_, _, _) => answers++);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void SmallFileReadAtOnceIsCreatedInsideTheCallWithinTheBudget()
    {
        _world.Write("a.txt.qvrext", "a.txt", "text");
        int answers = 0;
        void Count(ResPack? bundle, BundleHeaderReader? header, bool fromFile) => answers += bundle is null ? 0 : 1;
        BundleFileLoader.LoadBundleAsync("a.txt.qvrext", syncIO: true, createImmediate: false, Count);
        Assert.Equal(1, answers);

        BundleFileLoader.SetLoadCountLimit(1);
        _world.RunFrames(2);
        BundleFileLoader.LoadBundleAsync("a.txt.qvrext", syncIO: true, createImmediate: false, Count);
        BundleFileLoader.LoadBundleAsync("a.txt.qvrext", syncIO: true, createImmediate: false, Count);
        Assert.Equal(2, answers);
        _world.RunFrames(2);
        Assert.Equal(3, answers);

        const int Waiting = 3000;
        int done = 0;
        for (int i = 0; i < Waiting; i++)
            BundleFileLoader.GetTaskQueue().AddAction(() => done++);
        BundleFileLoader.SetCreateImmediateThreshold(0);
        BundleFileLoader.LoadBundleAsync("a.txt.qvrext", syncIO: true, createImmediate: false, Count);
        Assert.Equal(3, answers);
        _world.RunUntil(() => answers == 4);
        Assert.InRange(done, 0, Waiting - 1); // what was made beside the game needs no budget
    }

    private void WritePackage(string text)
    {
        _world.Write("made.qvrext", "a.txt", text, flags: BundleHeaderReader.SplitCache);
        using (PackageWriter writer = new(Path.Join(_world.Folder, "res/a.png")))
        {
            writer.Add("a.txt.qvrext", File.ReadAllBytes(Path.Join(_world.Folder, "made.qvrext")));
            writer.Finish();
        }
        Assert.True(NativeFileReader.OpenFilePackage(2, "res/a.png", "arts"));
    }

    private (string? Text, bool FromFile) Load(string path, bool syncIO = false)
    {
        (string?, bool) result = default;
        int answers = 0;
        BundleFileLoader.LoadBundleAsync(path, syncIO, createImmediate: false, (bundle, header, fromFile) =>
        {
            answers++;
            result = ((bundle?.Load(bundle.AssetNames[0]) as FileAsset)?.Text, fromFile);
            bundle?.Unload();
        });
        _world.RunUntil(() => answers > 0);
        _world.RunFrames(3);
        Assert.Equal(1, answers);
        return result;
    }
}
