/*
 * Checks how a path finds its file in layers of packages and loose folders, with real files in a
 * temporary folder. A test writes packages with Pack, names a layer's root with SetLayer, mounts
 * packages under a name such as lua with Open, and compares what Read returns. SetLayer has to
 * come before Open, because package paths are relative to the layer's root. xUnit makes a new
 * instance for each test case, so cases share neither the folder nor the mounted packages.
 */
using System.Text;
using HLVEngine.Packages;

namespace HLVEngine.Tests.Packages;

public sealed class PackageFileSystemTests : IDisposable
{
    private readonly TempFolder _folder = new();
    private readonly PackageFileSystem _files = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void PackageMayBeASymbolicLink()
    {
        Pack("store/a.png", ("x.lua", "linked"));
        // Makes sure that the root folder exists before the link is created in it. The link's
        // target is relative to the link's own folder, so it leaves root and reaches store.
        _folder.Write("root/other", "");
        File.CreateSymbolicLink(Path.Join(_folder.Path, "root/a.png"), "../store/a.png");
        _files.SetLayer(2, Path.Join(_folder.Path, "root"), readsLooseFiles: false);
        Assert.True(_files.Open(2, "a.png", "lua"));
        Assert.Equal("linked", Read("lua/x.lua"));
    }

    [Theory]
    [InlineData("lua/ui/panel.lua", "packed")]
    [InlineData(@"LUA\UI\Panel.lua", "packed")]
    [InlineData("lua/./ui/x/../panel.lua", "packed")]
    [InlineData("{root}/./lua/ui/panel.lua", "packed")]
    [InlineData("lua/größe.lua", "Umlaut")]
    [InlineData("lua/only_loose.lua", "loose")]
    [InlineData("Configs/SkillGfx.XML", "loose config")]
    [InlineData("{root}/configs/skillgfx.xml", "loose config")]
    [InlineData("configs/empty", "")]
    [InlineData("ui/panel.lua", null)]
    [InlineData("lua", null)]
    [InlineData("", null)]
    [InlineData("lua/../../secret.txt", null)]
    [InlineData("{root}/../secret.txt", null)]
    [InlineData("/etc/hostname", null)]
    [InlineData("lua/ui/panel.lua\0.txt", null)]
    public void PathsFindTheirFileWhateverTheirSpellingButNeverLeaveTheRoot(string path, string? content)
    {
        // Lies beside the root, so that the paths with .. have a real file to find: if one got
        // out, Read would give "secret" instead of null.
        _folder.Write("secret.txt", "secret");
        _folder.Write("root/lua/only_loose.lua", "loose");
        // Has the same path as a packed file but other text, so the result "packed" proves that
        // the package goes before the loose file.
        _folder.Write("root/lua/ui/panel.lua", "loose, behind the package");
        _folder.Write("root/configs/SkillGfx.xml", "loose config");
        _folder.Write("root/configs/empty", "");
        string root = Path.Join(_folder.Path, "root");
        Pack("root/res/a.png", ("ui/Panel.lua", "packed"), ("Größe.lua", "Umlaut"));
        _files.SetLayer(2, root, readsLooseFiles: true);
        Assert.True(_files.Open(2, "res/A.png", "Lua"));
        path = path.Replace("{root}", root);

        Assert.Equal(content, Read(path));
        // An empty file counts as present: configs/empty reads as "", which is not null.
        Assert.Equal(content is not null, _files.Exists(path));
    }

    [Fact]
    public void LowerLayersWinAndShippedAssetsAreARoot()
    {
        _files.ShippedAssets = Path.Join(_folder.Path, "shipped");
        Pack("shipped/base/res/l.png", ("a", "shipped"), ("b", "shipped"));
        Pack("data/res/l.png", ("a", "updated"));
        _files.SetLayer(2, Path.Join(_folder.Path, "data"), readsLooseFiles: false);
        _files.SetLayer(4, "assets://base", readsLooseFiles: true);
        Assert.True(_files.Open(2, "res/l.png", "lua") && _files.Open(4, "res/l.png", "lua"));
        // A failed Open must leave the package that already has this name: lua/a still reads
        // "updated" below.
        Assert.False(_files.Open(2, "res/missing.png", "lua"));

        Assert.Equal("updated", Read("lua/a"));
        Assert.Equal("shipped", Read("lua/b"));
        Assert.Equal("shipped", Read("assets://base/lua/b"));
    }

    [Fact]
    public void ReopenedPackageShowsNewContentWhileOtherThreadsRead()
    {
        Pack("l.png", ("a", Version(0)));
        _files.SetLayer(2, _folder.Path, readsLooseFiles: false);
        _files.Open(2, "l.png", "lua");
        using CancellationTokenSource stop = new();
        Task<int>[] readers = [.. Enumerable.Range(0, 3).Select(_ => Task.Run(() =>
        {
            int failures = 0;
            // The first character tells which version was read, and the whole text must then match
            // it. Text mixed from two versions counts as a failure, and so does a moment without
            // the file.
            while (!stop.IsCancellationRequested)
                failures += Read("lua/a") is { } text && text == Version(text[0] - '0') ? 0 : 1;
            return failures;
        }))];
        for (int i = 1; i < 200; i++)
        {
            // Neighbouring rounds have different digits, even from 9 to 0, so a stale read can't
            // pass for the new content.
            Pack("l.png", ("a", Version(i % 10)));
            Assert.True(_files.SetLayer(2, _folder.Path, readsLooseFiles: false) && _files.Open(2, "l.png", "lua"));
            Assert.Equal(Version(i % 10), Read("lua/a"));
        }
        stop.Cancel();
        Assert.Equal(0, readers.Sum(reader => reader.Result));

        static string Version(int digit) => new((char)('0' + digit), 5000);
    }

    [Fact]
    public void DamagedPackageNeverOpensOrLosesOneFile()
    {
        Pack("l.png", ("a", new string('x', 300)), ("b", "short"));
        byte[] good = File.ReadAllBytes(Path.Join(_folder.Path, "l.png"));
        _files.SetLayer(2, _folder.Path, readsLooseFiles: false);
        for (int i = 0; i < good.Length; i++)
        {
            File.WriteAllBytes(Path.Join(_folder.Path, "cut.png"), good[..i]);
            Assert.False(_files.Open(2, "cut.png", "cut"));
            byte[] bad = [.. good];
            // Flips two bits, so the byte differs whatever it was.
            bad[i] ^= 0x81;
            File.WriteAllBytes(Path.Join(_folder.Path, $"bad{i}.png"), bad);
            // Damage may stop the package from opening. If it opens, exactly one of the two files
            // must be lost: with a hit in the content of a, b still reads.
            if (_files.Open(2, $"bad{i}.png", "bad"))
                Assert.True(Read("bad/a") is null ^ Read("bad/b") is null);
        }
    }

    private void Pack(string file, params (string Path, string Content)[] entries)
    {
        using PackageWriter writer = new(Path.Join(_folder.Path, file));
        foreach ((string path, string content) in entries)
            writer.Add(path, Encoding.UTF8.GetBytes(content));
        writer.Finish();
    }

    /// <summary>
    /// Gives null when no file is found and "" for an empty one. The text is decoded before the
    /// buffer is released.
    /// </summary>
    private string? Read(string path)
    {
        if (!_files.Read(path, out NativeBuffer content))
            return null;
        string text = Encoding.UTF8.GetString(content.Bytes);
        PackageFiles.exp_af_ReleaseFileBuffer(content.Address);
        return text;
    }
}
