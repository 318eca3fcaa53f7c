using Engine.Assets;
using HLVEngine.Patcher;
using Packer;
using Packer.Patches;

namespace Client.Tests.Tools;

public sealed class PackFileTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName, _oldData = AppPaths.Data;
    private readonly World _world = new();
    private readonly PackFile _packer;

    public PackFileTests()
    {
        AppPaths.Data = Path.Join(_folder, "project/client/data");
        _packer = new GameObject("packer").AddComponent<PackFile>();
        _packer.projectName = "isle";
    }

    private string List => Path.Join(_packer.GetOutputFolder(), "version.txt");

    public void Dispose()
    {
        AppPaths.Data = _oldData;
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void PackingAgainGivesTheSameArchiveAndLeavesOutWhatIsGone()
    {
        string element = Path.Join(_packer.GetWorkFolder(), "element");
        Directory.CreateDirectory(Path.Join(element, "lua/ui"));
        File.WriteAllText(Path.Join(element, "lua/ui/main.lua"), "return 1");
        File.WriteAllText(Path.Join(element, "lua/inc"), "a manifest's name");
        Pack();
        Assert.Equal("# 0.0.1 0.0.2 isle 1\n+ lua/ui/main.lua\n", File.ReadAllText(Path.Join(_packer.GetWorkFolder(), "inc")).ReplaceLineEndings("\n"));
        string first = File.ReadAllText(List), leftover = Path.Join(_packer.GetWorkFolder(), "../packing/element/left");
        Assert.False(Directory.Exists(Path.GetDirectoryName(leftover)));
        Directory.CreateDirectory(Path.GetDirectoryName(leftover)!);
        File.WriteAllText(leftover, "packing was cut off");
        Pack();
        Assert.Equal(first, File.ReadAllText(List));

        File.Move(Path.Join(element, "lua/ui/main.lua"), Path.Join(element, "lua/ui/other.lua"));
        Pack();
        Assert.NotEqual(first, File.ReadAllText(List));
        Assert.Equal(["lua/ui/other.lua"], _packer.fileList);
    }

    [Fact]
    public void OneRunNamesAllOddUpdatesAndAllOddWorkbooks()
    {
        string content = Path.Join(_folder, "content"), settings = Path.Join(content, "streamingassets/config"), workbooks = Path.Join(content, "workbooks");
        Directory.CreateDirectory(settings);
        Directory.CreateDirectory(workbooks);
        File.WriteAllText(Path.Join(settings, "custom_info.xml"), """<info pathcode="base|res|3|a|c|d|l|m|mo|s|so|more" />""");
        foreach (string name in (string[])["soon", "later"])
        {
            Directory.CreateDirectory(Path.Join(content, "patches", name));
            File.WriteAllText(Path.Join(workbooks, name + ".txt"), "#twice\nid 1\n\n#twice\nid 2\n");
        }
        ContentTree tree = new(content, "");
        string[] mistakes =
        [
            Assert.Throws<ContentException>(() => PatchBuilder.Refresh(content, tree, new(_folder), Path.Join(_folder, "web"))).Message,
            Assert.Throws<ContentException>(() => WorkbookBuilder.Refresh(workbooks, Path.Join(_folder, "made"))).Message,
        ];
        Assert.All(mistakes, all => Assert.True(all.Contains("soon") && all.Contains("later"), all));
    }

    [Fact]
    public void ListHasAllArchivesAndStaysWhenOneHasAnOddName()
    {
        Pack();
        File.WriteAllText(Path.Join(_packer.GetOutputFolder(), "patches/LV-0.1.0-0.2.0.HLVZP.tmp"), "packing was cut off");
        (_packer.version_from, _packer.version_to) = ("0.0.2", "0.1.0");
        Pack();
        VersionList list = VersionList.Parse(File.ReadAllText(List));
        Assert.Equal(("0.1.0", "0.0.1", 2), (list.Newest.ToString(), list.Oldest.ToString(), list.FindArchives(list.Oldest, list.Newest)!.Count));

        string text = File.ReadAllText(List), patches = Path.Join(_packer.GetOutputFolder(), "patches");
        File.WriteAllText(Path.Join(patches, "notes.txt"), "");
        File.WriteAllText(Path.Join(patches, "LV-final.HLVZP"), "");
        Assert.Throws<InvalidDataException>(_packer.CreateServerVersionTxt);
        Assert.Equal(text, File.ReadAllText(List));
    }

    private void Pack()
    {
        _packer.StartPack();
        _world.RunFrame(0.02f);
        _world.RunFrame(0.02f);
    }
}
