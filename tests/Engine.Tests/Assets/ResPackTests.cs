using System.Text;
using Engine.Assets;
using Engine.Rendering.Textures;

namespace Engine.Tests.Assets;

public sealed class ResPackTests : IDisposable
{
    private readonly World _world = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("packs").FullName;

    public ResPackTests() => ComponentTypes.Add(typeof(ResPackTests).Assembly);

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void TemplateKeepsWorkingWithAssetsOfOtherPacksAfterAllWereUnloaded(bool fromFile)
    {
        ResPack words = Open(fromFile, ("Words.txt", "hello"));
        ResPack tree = Open(fromFile, ("tree.template.json", """
            { "components": [{ "type": "AssetUser", "File": "words.txt", "Inner": "part.txt" }] }
            """), ("part.txt", "inside"));
        Assert.Equal(["tree.template.json", "part.txt"], tree.AssetNames);

        AssetRequest request = tree.LoadAsync("Tree.template.json")!;
        Eventually.True(() => request.IsDone);
        GameObject template = Assert.IsType<GameObject>(request.Asset);
        Assert.Same(template, request.Asset);
        Assert.Same(template, tree.Load("tree.template.json"));
        words.Unload();
        tree.Unload();

        AssetUser reader = template.Clone().GetComponent<AssetUser>()!;
        Assert.Equal("hello inside", $"{reader.File!.Text} {reader.Inner!.Text}");
        Assert.Equal("tree", template.Name);
        Assert.Null(tree.Load("tree.template.json"));
    }

    [Fact]
    public void PackOpenedAgainMakesNewAssetsAndEachPackFreesItsNamesOnly()
    {
        ResPack first = Open(false, ("a.txt", "old"));
        var old = (FileAsset)first.Load("a.txt")!;
        ResPack second = Open(false, ("a.txt", "new"));
        first.Unload();
        ResPack user = Open(false, ("u.template.json", """{ "components": [{ "type": "AssetUser", "File": "a.txt" }] }"""));

        Assert.Equal("new", ((GameObject)user.Load("u.template.json")!).GetComponent<AssetUser>()!.File!.Text);
        Assert.Equal("old", old.Text);
        second.Unload();
    }

    [Fact]
    public void DamageAnywhereCostsThePackOrTheAssetAndNothingElse()
    {
        byte[] good = Write(("a.txt", "first"), ("b.template.json", "{}"));
        for (int i = 0; i < good.Length; i++)
        {
            Assert.Null(ResPack.CreateFromMemoryImmediate(good[..i]));
            byte[] bad = [.. good];
            bad[i] ^= 0x81;
            if (ResPack.CreateFromMemoryImmediate(bad) is not { } pack)
                continue;
            Assert.True(pack.Load("a.txt") is null ^ pack.Load("b.template.json") is null);
            pack.Unload();
        }
    }

    [Fact]
    public void AssetsThatReferToThemselvesEnd()
    {
        ResPack pack = Open(false,
            ("a.template.json", """{ "components": [{ "type": "AssetUser", "Template": "b.template.json" }] }"""),
            ("b.template.json", """{ "components": [{ "type": "AssetUser", "Template": "a.template.json" }] }"""));
        Assert.NotNull(pack.Load("a.template.json"));
        pack.Unload();
    }

    [Fact]
    public void PictureKeepsItsPixelsWhenItsNameSaysSo()
    {
        byte[] picture = new Texture2D(2, 2).EncodeToPng();
        ResPackWriter writer = new();
        writer.Add("leaf.png", picture);
        writer.Add("brush.readable.png", picture);
        ResPack pack = ResPack.CreateFromMemoryImmediate(writer.ToBytes())!;

        Assert.False(((Texture2D)pack.Load("leaf.png")!).IsReadable);
        Assert.True(((Texture2D)pack.Load("brush.readable.png")!).IsReadable);
    }

    private static byte[] Write(params (string Name, string Content)[] assets)
    {
        ResPackWriter writer = new();
        foreach ((string name, string content) in assets)
            writer.Add(name, Encoding.UTF8.GetBytes(content));
        return writer.ToBytes();
    }

    private ResPack Open(bool fromFile, params (string Name, string Content)[] assets)
    {
        if (!fromFile)
            return ResPack.CreateFromMemoryImmediate(Write(assets))!;
        string path = Path.Join(_folder, assets[0].Name);
        File.WriteAllBytes(path, Write(assets));
        return ResPack.CreateFromFile(path)!;
    }

    public sealed class AssetUser : Component
    {
        public FileAsset? File;
        public FileAsset? Inner;
        public GameObject? Template;
    }
}
