using System.Runtime.CompilerServices;
using Client.Res.Bundles;
using Engine.Assets;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;

namespace Client.Tests.Res.Bundles;

public sealed class ResourceCacheTests : IDisposable
{
    private readonly ResourceWorld _world = new();

    public ResourceCacheTests() => ComponentTypes.Add(typeof(ResourceCacheTests).Assembly);

    public void Dispose() => _world.Dispose();

    /// <summary>Bundles that need each other at random, some missing, cut or in circles, loaded in every way at once.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8)]
    public void EveryRequestIsAnsweredOnceAndNothingStaysHeld(int seed)
    {
        const int count = 12, requests = 300;
        Random random = new(seed);
        string PathOf(int i) => $"r/{i}.txt.qvrext";
        for (int i = 0; i < count; i++)
        {
            (string, string)[] needs = [.. Enumerable.Range(0, random.Next(4)).Select(_ => ("", PathOf(random.Next(seed < 5 ? i + 1 : count + 1)).ToUpperInvariant()))];
            int flags = random.Next(8) is 6 ? 4 : random.Next(8) is 7 ? 2 : 0;
            _world.Write(PathOf(i), $"{i}.txt", $"text {i}", flags, kind: 0, needs);
        }
        byte[] whole = File.ReadAllBytes(Path.Join(_world.Folder, PathOf(0)));
        _world.WriteFile(PathOf(0), whole[..random.Next(whole.Length)]);
        ResourceCache.AddDontReleaseResPath(@"R\1.txt.QVREXT");

        int[] answers = new int[requests];
        List<string> wrong = [];
        for (int i = 0; i < requests; i++)
        {
            int number = i, target = random.Next(count);
            void Answer(EngineObject? asset)
            {
                answers[number]++;
                string? text = (asset as FileAsset)?.Text;
                if (text != (target == 0 ? null : $"text {target}"))
                    wrong.Add($"{target}: {text}");
                if (random.Next(20) == 0)
                    throw new InvalidOperationException("on purpose");
            }
            switch (random.Next(12))
            {
                case < 5:
                    ResourceCache.LoadAsync(PathOf(target), random.Next(2) == 0, random.Next(2) == 0, Answer);
                    break;
                case < 9:
                    ResourceCache.AsyncLoadAndUnloadBundle(PathOf(target), random.Next(2) == 0, random.Next(2) == 0, Answer);
                    break;
                default:
                    ResourceCache.LoadSync(PathOf(target));
                    answers[number]++;
                    break;
            }
            switch (random.Next(30))
            {
                case < 10:
                    _world.RunFrames(1);
                    break;
                case < 13:
                    ResourceCache.Instance.ReleaseDelayCacheBundle();
                    break;
                case < 15:
                    GC.Collect();
                    break;
                case 15:
                    ResourceCache.Clear();
                    break;
                case 16:
                    BundleFileLoader.SetLoadCountLimit(random.Next(3));
                    break;
                case 17:
                    ResourceCache.PauseAsyncLoading();
                    _world.RunFrames(random.Next(3));
                    ResourceCache.ResumeAsyncLoading();
                    break;
            }
        }
        _world.RunUntil(() => !ResourceCache.IsLoading());
        _world.RunFrames(5);
        Assert.Empty(wrong);
        Assert.All(answers, count => Assert.Equal(1, count));
        Assert.Equal(0, ResourceCache.Instance.CountHeldEntries());
    }

    [Fact]
    public void RequestsForOnePathShareTheLoadAndTheCacheAnswersAtOnceWhileTheAssetLives()
    {
        _world.Write("a.txt.qvrext", "a.txt", "a");
        List<EngineObject?> answers = [];
        ResourceCache.AsyncLoadAndUnloadBundle("A.txt.qvrext", false, false, answers.Add);
        ResourceCache.AsyncLoadAndUnloadBundle("a.txt.qvrext", false, false, answers.Add);
        Assert.Null(ResourceCache.LoadSync("a.txt.qvrext")); // under way already
        Assert.True(ResourceCache.IsLoading());
        _world.RunUntil(() => answers.Count == 2);
        Assert.Same(answers[0], answers[1]);
        Assert.False(ResourceCache.IsLoading());

        ResourceCache.Instance.ReleaseDelayCacheBundle();
        File.Delete(Path.Join(_world.Folder, "a.txt.qvrext"));
        ResourceCache.LoadAsync("a.txt.qvrext", false, false, answers.Add);
        Assert.Same(answers[0], answers[2]);
        GC.KeepAlive(answers);
    }

    [Fact]
    public void AnswersAreSpreadOverFrames()
    {
        int answers = 0, frames = 0;
        for (int i = 0; i < 10; i++)
        {
            _world.Write($"r/{i}.txt.qvrext", $"{i}.txt", "text");
            ResourceCache.LoadAsync($"r/{i}.txt.qvrext", syncIO: true, createImmediate: true, _ => answers++);
        }
        for (; answers < 10 && frames < 100; frames++)
            _world.RunFrames(1);
        Assert.Equal(10, answers);
        Assert.InRange(frames, 4, 10);
    }

    [Fact]
    public void MaterialGetsItsTexturesAgainWhenOneWasLost()
    {
        _world.WriteFile("builtin/shaders/Test/Plain.glsl", "#pragma property _MainTex texture white\n#pragma pass\n"u8.ToArray());
        BuiltInResources.Mount(Path.Join(_world.Folder, "builtin"));
        _world.Write("t.png.qvrext", "t.png", new Texture2D(2, 2).EncodeToPng());
        _world.Write("m.material.qvrext", "m.material.json", """{ "shader": "Test/Plain" }""",
            kind: BundleHeaderReader.MaterialKind, needs: ("_MainTex", "T.png.qvrext"));
        _world.Write("o.template.qvrext", "o.template.json", """{ "components": [{ "type": "MeshRenderer", "SharedMaterials": ["m.material.json"] }] }""",
            needs: ("", "m.material.qvrext"));

        Material material = Assert.IsType<GameObject>(_world.Load("o.template.qvrext")).GetComponent<MeshRenderer>()!.SharedMaterials[0]!;
        Texture texture = material.MainTexture!;
        Assert.Same(material, _world.Load("m.material.qvrext"));
        texture.DestroyNow();
        Assert.Null(material.MainTexture);

        var mended = (Material)_world.Load("m.material.qvrext")!;
        Assert.True(mended.MainTexture.Exists());
    }

    [Fact]
    public void ModelsKeepTheirMaterialsWhenTheCacheIsClearedWhileTheyLoad()
    {
        const int count = 200;
        _world.WriteFile("builtin/shaders/Test/Plain.glsl", "#pragma pass\n"u8.ToArray());
        BuiltInResources.Mount(Path.Join(_world.Folder, "builtin"));
        _world.Write("m.material.qvrext", "m.material.json", """{ "shader": "Test/Plain" }""", kind: BundleHeaderReader.MaterialKind);
        for (int i = 0; i < count; i++)
        {
            _world.Write(
                $"{i}.template.qvrext", $"{i}.template.json", """{ "components": [{ "type": "MeshRenderer", "SharedMaterials": ["m.material.json"] }] }""",
                needs: ("", "m.material.qvrext"));
        }
        List<GameObject?> loaded = [];
        Random random = new(1);
        for (int i = 0; i < count; i++)
        {
            ResourceCache.AsyncLoadAndUnloadBundle($"{i}.template.qvrext", random.Next(2) == 0, random.Next(2) == 0, asset => loaded.Add(asset as GameObject));
            if (random.Next(2) == 0)
                _world.RunFrames(1);
            if (random.Next(3) == 0)
                ResourceCache.Clear();
            if (random.Next(3) == 0)
                ResourceCache.Instance.ReleaseDelayCacheBundle();
        }
        _world.RunUntil(() => loaded.Count == count);
        Assert.All(loaded, model => Assert.NotNull(model?.GetComponent<MeshRenderer>()!.SharedMaterials[0]));
    }

    [Theory]
    [InlineData(1490, 100, false)]
    [InlineData(1491, 100, true)]
    [InlineData(100_000, 50, false)]
    [InlineData(7375, 60, true)]
    [InlineData(315, 300, true)]
    [InlineData(314, 300, false)]
    public void BundlesAreSweptByAgeAndNumber(int age, int count, bool isSwept)
        => Assert.Equal(isSwept, ResourceCache.ShouldSweep(age, count));

    [Fact]
    public void TimedSweepClosesOldBundlesButNotThoseThatStay()
    {
        for (int i = 0; i < 300; i++)
            _world.Write($"{i}.txt.qvrext", $"{i}.txt", "x", flags: i == 0 ? BundleHeaderReader.NeverRelease : 0);
        for (int i = 0; i < 300; i++)
            ResourceCache.LoadSync($"{i}.txt.qvrext");
        Assert.Equal(300, ResourceCache.Instance.CountOpenBundles());
        _world.RunFrames(600);
        Assert.InRange(ResourceCache.Instance.CountOpenBundles(), 51, 250);
        ResourceCache.LoadSync("0.txt.qvrext");
        _world.RunFrames(5000);
        Assert.Contains("0.txt.qvrext", OpenBundles());
    }

    [Fact]
    public void DroppedAssetsLeaveMemory()
    {
        for (int i = 0; i < 20; i++)
            _world.Write($"{i}.bytes.qvrext", $"{i}.bytes", new byte[200_000]);
        WeakReference[] assets = LoadAll();
        ResourceCache.Instance.ReleaseDelayCacheBundle();
        IOperation search = UnusedAssets.Unload();
        _world.RunUntil(() => search.IsDone);
        Assert.All(assets, asset => Assert.False(asset.IsAlive));

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference[] LoadAll()
        {
            List<EngineObject?> loaded = [];
            for (int i = 0; i < 20; i++)
                ResourceCache.AsyncLoadAndUnloadBundle($"{i}.bytes.qvrext", false, false, loaded.Add);
            _world.RunUntil(() => loaded.Count == 20);
            return [.. loaded.Select(asset => new WeakReference(asset))];
        }
    }

    private static string OpenBundles()
    {
        string text = "";
        void Listen(string message, string trace, Engine.LogKind kind) => text += message;
        Engine.Log.Received += Listen;
        ResourceCache.PrintCachedBundles();
        Engine.Log.Received -= Listen;
        return text;
    }
}
