/*
 * Runs the patcher through whole updates on real files. Publish builds an archive in the web
 * folder and lists it in _archives, Update checks and installs what the list offers, and Read
 * opens the installed packages afresh to see the result. The callbacks play the part of the game,
 * with a download that copies from web and checks size and digest. Settings writes the version
 * list from _archives when it is called, so a patcher knows what was published before it was made.
 * xUnit makes a new instance for each test case, so cases don't share these fields.
 */
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;
using HLVEngine.Packages;
using HLVEngine.Patcher;

namespace HLVEngine.Tests.Patcher;

public sealed class ResourcePatcherTests : IDisposable
{
    /// <summary>
    /// Maps the first folder of a path to the package that holds the rest: lua/news.lua is stored
    /// in scripts.png as news.lua.
    /// </summary>
    private static readonly Dictionary<string, string> Packages = new() { ["lua"] = "scripts.png", ["arts"] = "arts.png" };

    private readonly TempFolder _folder = new();
    /// <summary>
    /// What the server offers at present. Taking an entry out withdraws the update, though its
    /// archive stays in the web folder.
    /// </summary>
    private readonly List<PatchArchiveEntry> _archives = [];
    private readonly PatcherCallbacks _callbacks;
    /// <summary>
    /// Holds the name of each requested archive, noted before the copy, so refused downloads count
    /// too.
    /// </summary>
    private readonly List<string> _downloads = [];
    private string _error = "";
    /// <summary>
    /// Stays true once it is set, so a test that asks for it sets it to false just before the step
    /// in question.
    /// </summary>
    private bool _forgetsPacks;

    public ResourcePatcherTests() => _callbacks = new()
    {
        SetErrorText = text => _error = text,
        DeleteDirectory = path =>
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
        },
        ForEachFile = (path, visit) => Array.ForEach(Directory.GetFiles(path), visit),
        ClearInstalledExpansionPack = () => _forgetsPacks = true,
        DownloadFileResumable = (url, path, reports) =>
        {
            _downloads.Add(Path.GetFileName(url));
            File.Copy(Path.Join(_folder.Path, "web", Path.GetFileName(url)), path, overwrite: true);
            long size = new FileInfo(path).Length;
            // The size is compared first, so a file that is too large is refused without being
            // hashed. Publish lists the digest in upper case, so it must have become lower case by
            // the time it arrives here.
            if (size <= reports.Largest && reports.Digest == Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(path))))
                return reports.onProgressChange!(size);
            reports.onRetError!(DownloadCallbacks.DownloadErrorKind.OtherError);
            return false;
        },
    };

    private string Assets => Path.Join(_folder.Path, "assets");

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void ArchivesAreInstalledTogetherAndTheNextStartHasNothingToDo()
    {
        Publish("1.0.0", "1.0.1", ("lua/old.lua", "old 1"), ("lua/news.lua", "1"), ("arts/boat.mesh", "boat"));
        Publish("1.0.1", "1.0.2", ("lua/news.lua", "2"));
        // One update installs both archives in their order: news.lua comes from the later one,
        // while old.lua and boat.mesh, which the second doesn't hold, stay from the first.
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal(("old 1", "2", "boat"), (Read("lua/old.lua"), Read("LUA/News.lua"), Read("arts/boat.mesh")));

        Publish("1.0.2", "1.0.3", ("lua/old.lua", "old 3"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal(("old 3", "2", "boat"), (Read("lua/old.lua"), Read("lua/news.lua"), Read("arts/boat.mesh")));
        Assert.Equal(new PatchVersion(1, 0, 3), Patcher().LoadLocalVersion());

        _downloads.Clear();
        // With nothing to download, the update must still clear this folder away.
        string leftover = Path.Join(Assets, "cache/patches");
        Directory.CreateDirectory(leftover); // the last run was cut off after its installation
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Empty(_downloads);
        Assert.False(Directory.Exists(leftover));
    }

    /// <summary>
    /// These texts are more than labels: Publish compares them, two of them by their endings
    /// "digest" and "size". A word changed here alone would publish a sound archive, and the update
    /// would no longer fail.
    /// </summary>
    [Theory]
    [InlineData("the list names another digest")]
    [InlineData("the list names a smaller size")]
    [InlineData("the archive is cut off")]
    [InlineData("the archive belongs to another project")]
    [InlineData("the archive holds another version")]
    [InlineData("a file names a wild length")]
    [InlineData("the manifest names other files")]
    public void NothingChangesWhenAnArchiveIsNotAsItShouldBe(string fault)
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());

        // A sound archive goes before the faulty one. Both are still refused together: the version
        // stays at 1.0.1 and doesn't stop halfway at 1.0.2.
        Publish("1.0.1", "1.0.2", ("lua/news.lua", "2"));
        Publish("1.0.2", "1.0.3", fault, ("lua/news.lua", "3"));
        // Check passes because the version list itself can be read; the fault shows when the
        // archive is fetched or opened.
        Assert.Equal((PatcherResult.OK, PatcherResult.Failed), Update());
        Assert.NotEqual("", _error);
        Assert.Equal("1", Read("lua/news.lua"));
        Assert.Equal(new PatchVersion(1, 0, 1), Patcher().LoadLocalVersion());
    }

    [Fact]
    public void GamesThatStartAtOnceShareOneUpdate()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"), ("arts/boat.mesh", "boat"));
        // Four updates run for the same folder. One of them downloads, and the others must find
        // its work done, hence the single download.
        Parallel.For(0, 4, _ => Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update()));
        Assert.Equal(("1", "boat"), (Read("lua/news.lua"), Read("arts/boat.mesh")));
        Assert.Single(_downloads);

        Damage("a package is lost");
        // Both patchers check before either updates, so both have seen the loss. The second must
        // notice that the first has mended it: the count of 2 is one download for the first
        // installation and one for the repair.
        ResourcePatcher[] patchers = [Patcher(), Patcher()];
        Assert.All(patchers, patcher => Assert.Equal(PatcherResult.OK, patcher.Check()));
        Assert.All(patchers, patcher => Assert.Equal(PatcherResult.OK, patcher.Update()));
        Assert.Equal(("1", 2), (Read("lua/news.lua"), _downloads.Count));
    }

    [Fact]
    public void GamesGoOnWithThePackagesThatTheyHaveOpen()
    {
        string package = Path.Join(Assets, "packages/scripts.png");
        List<PackageReader> games = [];
        foreach (string version in new[] { "1.0.1", "1.0.2", "1.0.3" })
        {
            // The number of open readers gives the version to start from: with none it is 1.0.0 to
            // 1.0.1, with one 1.0.1 to 1.0.2.
            Publish($"1.0.{games.Count}", version, ("lua/news.lua", version));
            Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
            Assert.Equal(version, Read("lua/news.lua"));
            // Keeps this version's package open while the next rounds replace the file at the same
            // path.
            games.Add(new(package));
        }
        new ResourcePatcher(Settings() with { resBaseVersion = new(2, 0, 0) }, _callbacks).FinishInstallation(); // its program has all that
        Assert.Null(Read("lua/news.lua"));
        // Each reader must still give the text of its own version, though the installed package
        // has been replaced twice and then given up.
        Assert.Equal(["1.0.1", "1.0.2", "1.0.3"], games.Select(static game =>
        {
            Assert.True(game.Read("news.lua"u8, out NativeBuffer content));
            string text = Encoding.UTF8.GetString(content.Bytes);
            content.Release();
            return text;
        }));

        // The readers are closed first, so that nothing holds the old packages open when
        // FinishInstallation has to clear away what is left of them.
        games.ForEach(static game => game.Dispose());
        Patcher().FinishInstallation();
        Assert.DoesNotContain(Directory.GetFiles(Assets, "*", SearchOption.AllDirectories), static file => file.Contains("packages"));
    }

    [Fact]
    public void ArchiverMayAddTheFolderThatItWasToldToPack()
    {
        // Here the fault text asks for another layout: the archive is packed from the folder
        // above, so element and inc lie one level deeper, under 1.0.0-1.0.1. That folder would
        // also hold the files of other ranges, so this suits a test that publishes once.
        Publish("1.0.0", "1.0.1", "packed with its folder", ("lua/news.lua", "1"), ("arts/boat.mesh", "boat"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal(("1", "boat"), (Read("lua/news.lua"), Read("arts/boat.mesh")));
    }

    [Fact]
    public void WildNumbersInAnArchiveTakeNoMemory()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", new('1', 5000)));
        string archive = Directory.GetFiles(Path.Join(_folder.Path, "web")).Single();
        byte[] sound = File.ReadAllBytes(archive);
        // Where the part begins whose bytes are spoiled one at a time: 32 plus the length that is
        // stored at offset 12.
        int header = 32 + (int)BitConverter.ToInt64(sound, 12);
        for (int at = header; at < sound.Length; at++)
        {
            byte[] wild = [.. sound];
            wild[at] = 255;
            // The order matters: this sum is stored at 28, within the bytes 12 to 31 that the next
            // sum covers. With both renewed, the checksums fit again and the reader gets as far as
            // the wild number itself.
            BitConverter.GetBytes(Crc32.HashToUInt32(wild.AsSpan(header))).CopyTo(wild, 28);
            BitConverter.GetBytes(Crc32.HashToUInt32(wild.AsSpan(12, 20))).CopyTo(wild, 8);
            File.WriteAllBytes(archive, wild);
            // Counts what this thread allocates in total, so a garbage collection in between
            // doesn't lower the figure.
            long before = GC.GetAllocatedBytesForCurrentThread();
            // Reading may succeed or fail with one of these two exceptions. Another kind, such as
            // OutOfMemoryException, fails the test.
            Assert.True(Record.Exception(() => PatchArchive.Read(archive, (_, _) => { })) is null or InvalidDataException or IOException);
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000_000);
        }
    }

    [Theory]
    [InlineData("../../escaped.lua")]
    [InlineData("/lua/escaped.lua")]
    [InlineData("lua/../../escaped.lua")]
    [InlineData("lua\\escaped.lua")]
    [InlineData("nowhere/escaped.lua")]
    [InlineData("lua/")]
    [InlineData("lua")]
    public void OnlyPathsInsideThePackagesAreTaken(string path)
    {
        using PackageUpdate update = new(new InstalledPackages(Path.Join(Assets, "packages")), Packages);
        // The content is empty, so the refusal must come from the path. "nowhere" is no key of
        // Packages, and "lua" names a package but no file in it.
        Assert.Throws<InvalidDataException>(() => update.Add(path, []));
    }

    [Fact]
    public void CutInTheMiddleOfInstallingIsMadeGoodAtTheNextStart()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"), ("arts/boat.mesh", "1"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        string packages = Path.Join(Assets, "packages"), copy = Path.Join(_folder.Path, "copy");
        // Keeps the packages of 1.0.1, from which the half-finished state is put together below.
        Copy(packages, copy);
        Publish("1.0.1", "1.0.2", ("lua/news.lua", "2"), ("arts/boat.mesh", "2"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());

        // as if the program had ended when one of the new packages had taken its place
        Directory.Move(packages, packages + ".ready");
        Directory.Move(copy, packages);
        // Now arts.png is new, while scripts.png and the record installed.txt are still the old
        // ones and their successors wait in packages.ready. FinishInstallation must move the rest
        // over, or the two packages would belong to different versions.
        File.Move(Path.Join(packages + ".ready", "arts.png"), Path.Join(packages, "arts.png"), overwrite: true);
        Patcher().FinishInstallation();
        Assert.Equal(("2", "2"), (Read("lua/news.lua"), Read("arts/boat.mesh")));
        Assert.Equal(new PatchVersion(1, 0, 2), Patcher().LoadLocalVersion());
        Assert.False(Directory.Exists(packages + ".ready"));
    }

    /// <summary>
    /// The installed updates lead from 1.0.0 to 1.0.2. They stay for a program whose own version
    /// lies in that range, and give way to 1.0.3, which is newer, and to 0.9.0, which they don't
    /// start from.
    /// </summary>
    [Theory]
    [InlineData("1.0.0", true)]
    [InlineData("1.0.1", true)] // a part of the updates came with the program: the rest still fits
    [InlineData("1.0.2", true)]
    [InlineData("1.0.3", false)]
    [InlineData("0.9.0", false)]
    public void UpdatesGiveWayToAProgramThatTheyDoNotFit(string shipped, bool staysUpdated)
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"));
        Publish("1.0.1", "1.0.2", ("lua/news.lua", "2"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());

        _forgetsPacks = false;
        ResourcePatcher patcher = new(Settings() with { resBaseVersion = PatchVersion.Parse(shipped) }, _callbacks);
        patcher.FinishInstallation();
        Assert.Equal(staysUpdated ? "2" : null, Read("lua/news.lua"));
        // Without updates the local version is the one that came with the program.
        Assert.Equal(staysUpdated ? "1.0.2" : shipped, patcher.LoadLocalVersion().ToString());
        Assert.Equal(!staysUpdated, _forgetsPacks);
    }

    [Theory]
    [InlineData("an important file is damaged")]
    [InlineData("a package is lost")]
    [InlineData("a package is no package")]
    public void DamagedUpdatesStayUntilTheNewOnesHaveCome(string damage)
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"), ("arts/boat.mesh", "boat"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Damage(damage);

        Func<string, string, DownloadCallbacks, bool> server = _callbacks.DownloadFileResumable;
        // The server gives nothing, so the damage can't be mended yet. boat.mesh lies in arts.png,
        // which Damage doesn't touch, and must stay readable until a later update succeeds.
        _callbacks.DownloadFileResumable = (_, _, _) => false;
        Assert.Equal((PatcherResult.OK, PatcherResult.Failed), Update());
        Assert.Equal("boat", Read("arts/boat.mesh"));
        _callbacks.DownloadFileResumable = server;
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal(("1", "boat"), (Read("lua/news.lua"), Read("arts/boat.mesh")));
    }

    [Theory]
    [InlineData("a package is lost")]
    [InlineData("a package is no package")]
    [InlineData("everything is lost")]
    public void DamagedUpdatesGiveWayToTheShippedFilesWithoutAServer(string damage)
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"), ("arts/boat.mesh", "boat"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Damage(damage);
        _forgetsPacks = false;
        ResourcePatcher patcher = Patcher();
        patcher.FinishInstallation();
        // boat.mesh is gone even where arts.png was whole: one unusable package makes the whole
        // set give way, so that files of two versions are not mixed.
        Assert.Equal((null, new PatchVersion(1, 0, 0), true), (Read("arts/boat.mesh"), patcher.LoadLocalVersion(), _forgetsPacks));
    }

    [Fact]
    public void DamagedRecordOfUpdatesGivesWayToTheShippedFiles()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"), ("arts/boat.mesh", "boat"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        string packages = Path.Join(Assets, "packages"), copy = Path.Join(_folder.Path, "copy");
        Copy(packages, copy);
        byte[] record = File.ReadAllBytes(Path.Join(copy, "installed.txt"));
        List<byte[]?> damaged = [null]; // the record is lost
        damaged.Add([.. "1.0.1\n1.0.0\n\n"u8, .. Enumerable.Repeat((byte)'a', 300)]); // an old one, without a checksum, and a name that no disk takes
        // Gives one damaged record for each byte, with the bit chosen by the position: byte 0 has
        // bit 0 flipped, byte 9 has bit 1. One wrong bit anywhere must be enough to reject the
        // record.
        for (int flipped = 0; flipped < record.Length; flipped++) // one bit of each byte
            damaged.Add([.. record.Select((value, index) => index == flipped ? (byte)(value ^ 1 << index % 8) : value)]);
        foreach (byte[]? text in damaged)
        {
            // The record is tried in both places where it can lie: with the installed packages,
            // and with a finished set that still waits to take their place.
            foreach (string folder in new[] { packages, packages + ".ready" })
            {
                // Leaves no installed set, so in the second round the one in packages.ready is all
                // there is. Copy doesn't overwrite, so the round before must have cleared
                // packages.ready away.
                Directory.Delete(packages, recursive: true);
                Copy(copy, folder);
                string file = Path.Join(folder, "installed.txt");
                File.Delete(file);
                if (text is not null)
                    File.WriteAllBytes(file, text);
                ResourcePatcher patcher = Patcher();
                patcher.FinishInstallation();
                Assert.Equal((null, "1.0.0"), (Read("lua/news.lua"), patcher.LoadLocalVersion().ToString()));
                // Directory.Delete throws when the folder is missing, so it has to exist for the
                // next round.
                Directory.CreateDirectory(packages);
            }
        }
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal(("1", "boat"), (Read("lua/news.lua"), Read("arts/boat.mesh")));
    }

    [Theory]
    [InlineData("packages.ready/stray/file", "1")]
    [InlineData("packages/arts.png/file", "1")]
    [InlineData("packages/installed.txt/file", "1")]
    [InlineData("packages.ready/arts.png/file", null)]
    public void FoldersAmongTheUpdatesAreNoHindrance(string stray, string? news)
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"), ("arts/boat.mesh", "boat"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        // Puts the installation back to the moment when the new set was finished but had not yet
        // taken its place.
        Directory.Move(Path.Join(Assets, "packages"), Path.Join(Assets, "packages.ready"));
        if (news is null)
            File.Delete(Path.Join(Assets, "packages.ready/arts.png"));
        // The stray path makes a folder, beside the packages or in the place of one of their
        // files. In the first three cases the waiting set is still whole and is installed. In the
        // last a folder stands where arts.png should be, so the set is given up and news.lua reads
        // as null.
        Directory.CreateDirectory(Path.Join(Assets, stray));
        Patcher().FinishInstallation();
        Assert.Equal(news, Read("lua/news.lua"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal(("1", "boat"), (Read("lua/news.lua"), Read("arts/boat.mesh")));
    }

    [Fact]
    public void SecondGameWaitsForTheUpdateOfTheFirstAndSaysSo()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"));
        ResourcePatcher second = Patcher();
        PatcherResult result = default;
        using ManualResetEventSlim isWaiting = new();
        Thread other = new(() => result = second.Check());
        Func<string, string, DownloadCallbacks, bool> server = _callbacks.DownloadFileResumable;
        // Both patchers use these callbacks. The first one is inside its download when this text
        // comes, so it is the second that reports waiting.
        _callbacks.SetStatusText = text =>
        {
            if (text == "waiting")
                isWaiting.Set();
        };
        _callbacks.DownloadFileResumable = (url, path, reports) =>
        {
            // Starts the second game while the first is in the middle of its update. The second is
            // cancelled after it has said that it waits, and Join makes sure that its result is
            // set before the first goes on.
            other.Start();
            isWaiting.Wait();
            second.Cancel(); // its player needn't wait
            other.Join();
            return server(url, path, reports);
        };
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal((PatcherResult.Cancel, "1"), (result, Read("lua/news.lua")));
    }

    [Fact]
    public void ServerMayTakeAnUpdateBackAndNothingOfItStays()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"));
        Publish("1.0.1", "1.0.2", ("lua/news.lua", "2"), ("arts/boat.mesh", "boat"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        // The list now ends at 1.0.1, below what is installed, and resBaseCanDowngrade lets the
        // patcher follow it down. boat.mesh came with 1.0.2 and must go with it.
        _archives.RemoveAt(1);
        ResourcePatcher patcher = new(Settings() with { resBaseCanDowngrade = true }, _callbacks);
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), (patcher.Check(), patcher.Update()));
        Assert.Equal(("1", null, new PatchVersion(1, 0, 1)), (Read("lua/news.lua"), Read("arts/boat.mesh"), patcher.LoadLocalVersion()));
    }

    [Fact]
    public void UpdateThatTheServerHasReplacedGivesWayToTheNewOne()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "faulty"), ("arts/boat.mesh", "boat"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        _archives.Clear();
        // No archive starts from the installed 1.0.1, so the patcher has to begin again at the
        // shipped 1.0.0. boat.mesh isn't in the new archive and must not be left over.
        Publish("1.0.0", "1.0.2", ("lua/news.lua", "mended"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal(("mended", null, new PatchVersion(1, 0, 2)), (Read("lua/news.lua"), Read("arts/boat.mesh"), Patcher().LoadLocalVersion()));
    }

    [Theory]
    [InlineData("1.0.0", "1.1.0-1.1.1", "1.0.0")]
    [InlineData("1.0.1", "1.1.0-1.1.1", "1.0.1")]
    [InlineData("1.0.0", "1.0.0-1.0.1 1.1.0-1.1.1", "1.0.1")]
    [InlineData("1.0.1", "1.0.0-1.0.1 1.1.0-1.1.1", "1.0.1")]
    [InlineData("1.0.1", "1.0.1-1.0.2 1.1.0-1.1.1", "1.0.2")]
    [InlineData("1.0.1", "1.0.0-1.0.2 1.1.0-1.1.1", "1.0.2")] // which replaces what is installed
    [InlineData("1.0.2", "1.0.0-1.0.1 1.1.0-1.1.1", "1.0.2")]
    [InlineData("1.0.2", "1.0.0-1.0.1 1.1.0-1.1.1", "1.0.1", "the server takes it back")]
    [InlineData("1.0.1", "1.1.0-1.1.1", "1.0.0", "a package is lost")]
    public void OldProgramGetsTheResourcesThatAreMadeForIt(string installed, string offered, string expected, string change = "")
    {
        // 1.0.0 is what the program ships with, so there is nothing to publish for it.
        if (installed != "1.0.0")
            Publish("1.0.0", installed, ("lua/news.lua", installed));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        _archives.Clear();
        // A blank parts the archives and a hyphen the two versions of one. The file holds the
        // version that its archive leads to, so one expected text serves for both the version and
        // the content.
        foreach (string[] versions in offered.Split(' ').Select(static range => range.Split('-')))
            Publish(versions[0], versions[1], ("lua/news.lua", versions[1]));
        Assert.Equal((PatcherResult.OK, PatcherResult.Failed), Update()); // the newest program should get all of them

        if (change == "a package is lost")
            Damage(change);
        // An old program is content with the newest version that it can reach: from 1.0.1, the
        // offer 1.0.1-1.0.2 1.1.0-1.1.1 gives 1.0.2, since nothing leads to 1.1.0. An installed
        // version above that is lowered when a downgrade is allowed.
        ResourcePatcher patcher = new(Settings() with { isOldProgram = true, resBaseCanDowngrade = change == "the server takes it back" }, _callbacks);
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), (patcher.Check(), patcher.Update()));
        // The shipped file isn't in the packages that Read opens, so null stands for the shipped
        // 1.0.0.
        Assert.Equal((expected, expected), (patcher.LoadLocalVersion().ToString(), Read("lua/news.lua") ?? "1.0.0"));
    }

    [Fact]
    public void RoomIsAskedForWithWhatIsCopied()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        ulong installed = (ulong)new FileInfo(Path.Join(Assets, "packages/scripts.png")).Length;
        Publish("1.0.1", "1.0.2", ("lua/news.lua", "2"));
        // Grants less than the installed package plus three times the new archive. The patcher
        // must ask for at least that much and so be refused; if it left out the package that it
        // copies, the request could pass.
        _callbacks.CheckDiskFreeSpace = (_, wanted) => wanted < installed + 3 * (ulong)_archives[1].size;
        ResourcePatcher patcher = Patcher();
        Assert.Equal((PatcherResult.OK, PatcherResult.Failed, true), (patcher.Check(), patcher.Update(), patcher.IsDiskFull));
    }

    [Fact]
    public void CancelledDownloadInstallsNothing()
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"));
        ResourcePatcher patcher = Patcher();
        Func<string, string, DownloadCallbacks, bool> server = _callbacks.DownloadFileResumable;
        // Set after the patcher is made, because it has to cancel that very patcher. The archive
        // still arrives whole, so it is the cancelling that keeps it from being installed.
        _callbacks.DownloadFileResumable = (url, path, reports) =>
        {
            patcher.Cancel();
            return server(url, path, reports);
        };
        Assert.Equal((PatcherResult.OK, PatcherResult.Cancel), (patcher.Check(), patcher.Update()));
        Assert.Null(Read("lua/news.lua"));
    }

    [Theory]
    [InlineData("1.0.0", PatcherResult.Cancel)]
    [InlineData("1.0.1", PatcherResult.Failed)] // the program can't play with what is installed
    public void PlayerMayDeclineMobileDataWhenHeCanPlayWithout(string needed, PatcherResult expected)
    {
        Publish("1.0.0", "1.0.1", ("lua/news.lua", "1"));
        // Null means that the question was never settled. Assert.False fails on null, so the
        // refusal must really have been reported.
        bool? answer = null;
        _callbacks.NeedConfirmWirelessDownloading = () => (true, true);
        _callbacks.PopMessageBox = (_, _) => 3;
        _callbacks.SetConfirmWirelessDownloadingResult = isAllowed => answer = isAllowed;
        // Without the update the resources are at 1.0.0. Where that is enough, declining is a
        // plain Cancel; where 1.0.1 is needed, it is a failure.
        ResourcePatcher patcher = new(Settings() with { minResourceVersion = PatchVersion.Parse(needed) }, _callbacks);
        Assert.Equal((PatcherResult.OK, expected), (patcher.Check(), patcher.Update()));
        Assert.False(answer);
        Assert.Empty(_downloads);
    }

    [Fact]
    public void ExpansionPackStaysThroughUpdates()
    {
        Publish("0.0.0", "0.0.0", ("arts/lighthouse.mesh", "tall"));
        Assert.Equal(PatcherResult.OK, Patcher().InstallPack(Path.Join(_folder.Path, "web/LV-0.0.0-0.0.0.HLVZP"), "lighthouse", 0, 1));
        // The pack is installed from its file and doesn't belong in the version list, so its entry
        // goes before patchers look for updates.
        _archives.Clear();
        Publish("1.1.0", "1.1.1", ("arts/boat.mesh", "for a newer program"));
        // Nothing offered fits this program and going down is allowed, which is the case where
        // installed files might be dropped. The pack must stay all the same.
        ResourcePatcher patcher = new(Settings() with { isOldProgram = true, resBaseCanDowngrade = true }, _callbacks);
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), (patcher.Check(), patcher.Update()));
        Assert.Equal(("tall", null), (Read("arts/lighthouse.mesh"), Read("arts/boat.mesh")));
        _archives.Clear();
        Publish("1.0.0", "1.0.1", ("arts/boat.mesh", "boat"));
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), Update());
        Assert.Equal(("tall", "boat"), (Read("arts/lighthouse.mesh"), Read("arts/boat.mesh")));
    }

    [Fact]
    public void PreviewLiesBesideThePresentVersionInAllPackages()
    {
        Publish("0.0.0", "2.0.0", ("lua/news.lua", "next"));
        ResourcePatcher patcher = new(Settings() with { previewSwitch = true }, _callbacks);
        Assert.Null(patcher.LoadPreviewDigest());
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), (patcher.Check(), patcher.Update()));
        Assert.Equal(patcher.ServerPreviewDigest, patcher.LoadPreviewDigest());
        Assert.NotNull(patcher.LoadPreviewDigest());
        // Read looks in the assets folder, where the preview must leave no trace.
        Assert.Null(Read("lua/news.lua"));
        // The archive holds a file for lua alone, yet arts.png must exist in the preview too.
        Assert.All(Packages.Values, file => Assert.True(File.Exists(Path.Join(_folder.Path, "preview/packages", file))));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PreviewThatCannotBeOpenedLeavesThePresentVersion(bool isFolder)
    {
        Publish("0.0.0", "2.0.0", ("lua/news.lua", "next"));
        ResourcePatcher patcher = new(Settings() with { previewSwitch = true }, _callbacks);
        Assert.Equal((PatcherResult.OK, PatcherResult.OK), (patcher.Check(), patcher.Update()));
        Assert.Equal("2.0.0", patcher.LoadLocalVersion().ToString());
        string package = Path.Join(_folder.Path, "preview/packages", Packages.Values.Last());
        File.Delete(package);
        if (isFolder) // which counts as a file that nobody may read
            Directory.CreateDirectory(package);
        // A new patcher has to find the loss on the disk and fall back to 1.0.0, although the
        // preview is still switched on.
        patcher = new(Settings() with { previewSwitch = true }, _callbacks);
        patcher.FinishInstallation();
        Assert.Equal("1.0.0", patcher.LoadLocalVersion().ToString());
    }

    [Theory]
    [InlineData(1000, PatcherResult.OK)]
    [InlineData(2_000_000_000, PatcherResult.Failed)]
    public void VersionListIsFetchedUnlessItIsEndless(long size, PatcherResult expected)
    {
        _callbacks.DownloadFile = (_, path, _, reports) =>
        {
            File.WriteAllText(path, Settings().versionTxt);
            // The list that is written is good in both cases. The claimed size alone decides, so
            // the second case fails by the limit in reports.Largest.
            return size <= reports.Largest;
        };
        Assert.Equal(expected, new ResourcePatcher(Settings() with { versionTxt = "" }, _callbacks).Check());
    }

    /// <summary>
    /// Copies the files that lie directly in the folder, without subfolders. File.Copy throws if
    /// the target already has a file of that name.
    /// </summary>
    private static void Copy(string folder, string target)
    {
        Directory.CreateDirectory(target);
        foreach (string file in Directory.GetFiles(folder))
            File.Copy(file, Path.Join(target, Path.GetFileName(file)));
    }

    /// <summary>
    /// Needs an installed scripts.png, since it is read first whatever the damage. A text that none
    /// of the comparisons knows, such as "an important file is damaged", leaves the package at its
    /// full length with one byte changed.
    /// </summary>
    private void Damage(string how)
    {
        string package = Path.Join(Assets, "packages", "scripts.png");
        byte[] bytes = File.ReadAllBytes(package);
        bytes[44]++; // the first byte of the first file: the index knows nothing of it
        if (how == "a package is lost")
            File.Delete(package);
        else if (how == "everything is lost")
            Directory.Delete(Path.GetDirectoryName(package)!, recursive: true);
        else
            File.WriteAllBytes(package, how == "a package is no package" ? bytes[..30] : bytes);
    }

    /// <summary>
    /// Describes a program that ships with 1.0.0; tests change single values using with. news.lua
    /// is on the important list, and it is the file whose content Damage spoils.
    /// </summary>
    private PatcherInitRecord Settings() => new()
    {
        resBaseVersion = new(1, 0, 0),
        backupAssetsPath = "assets://base",
        assetsPath = Assets,
        previewPath = Path.Join(_folder.Path, "preview"),
        cachePath = Path.Join(Assets, "cache"),
        packExt = "HLVZP",
        project = "isle",
        url = "http://server",
        importantList = "lua/news.lua",
        versionTxt = new VersionList("isle", _archives).ToString(),
        packageDir = "packages",
        packages = Packages,
    };

    private ResourcePatcher Patcher() => new(Settings(), _callbacks);

    /// <summary>
    /// Uses a new patcher, as a new start of the game would. The tuple is evaluated from left to
    /// right, so Check runs before Update, and Update runs whatever Check returned.
    /// </summary>
    private (PatcherResult, PatcherResult) Update()
    {
        ResourcePatcher patcher = Patcher();
        return (patcher.Check(), patcher.Update());
    }

    /// <summary>
    /// Loose files are switched off, so a text must come from a package. A package that can't be
    /// opened is passed over, and its files read as null.
    /// </summary>
    private string? Read(string path)
    {
        PackageFileSystem files = new();
        files.SetLayer(0, Assets, readsLooseFiles: false);
        foreach ((string name, string file) in Packages)
            files.Open(0, "packages/" + file, name);
        string? text = files.Read(path, out NativeBuffer content) ? Encoding.UTF8.GetString(content.Bytes) : null;
        content.Release();
        files.CloseAll();
        return text;
    }

    private void Publish(string from, string to, params (string Path, string Content)[] files) => Publish(from, to, "", files);

    /// <summary>
    /// Lays the files out under element with the manifest inc beside it, packs them into the web
    /// folder and adds the entry to the list. The archive's name carries the range, and the
    /// download looks for it by the last part of the url.
    /// </summary>
    private void Publish(string from, string to, string fault, params (string Path, string Content)[] files)
    {
        string range = $"{from}-{to}", work = Path.Join(_folder.Path, "work", range);
        foreach ((string path, string content) in files)
        {
            string file = Path.Join(work, "element", path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // For the wild length, the first four bytes of the compressed file are kept and the
            // rest is replaced, so the archive around it stays sound and the fault shows when this
            // file is unpacked.
            CompressedFile.AFilePackage_Compress(file, Encoding.UTF8.GetBytes(content));
            if (fault == "a file names a wild length")
                File.WriteAllBytes(file, [.. File.ReadAllBytes(file)[..4], 255, 255, 255, 127, 0]);
        }
        IEnumerable<string> names = files.Select(file => fault == "the manifest names other files" ? "lua/else.lua" : file.Path);
        string project = fault == "the archive belongs to another project" ? "reef" : "isle";
        // The list and the archive's name keep the promised version; just the manifest inside
        // differs.
        string inside = fault == "the archive holds another version" ? "9.9.9" : to;
        File.WriteAllText(Path.Join(work, "inc"), new PatchManifest(from, inside, project, [.. names]).ToString());
        string archive = Path.Join(_folder.Path, "web", $"LV-{range}.HLVZP");
        Directory.CreateDirectory(Path.GetDirectoryName(archive)!);
        using (FileStream stream = File.Create(archive))
            PatchArchive.Write(fault == "packed with its folder" ? Path.GetDirectoryName(work)! : work, stream);
        byte[] bytes = File.ReadAllBytes(archive);
        if (fault == "the archive is cut off")
            File.WriteAllBytes(archive, bytes = bytes[..^9]);
        // Taken after the cut, so digest and size fit the shortened file. The download accepts it,
        // and the archive reader has to notice what is missing.
        string hash = Convert.ToHexString(MD5.HashData(bytes));
        // These two faults leave the archive sound and change its entry: a digest that doesn't
        // fit, or a size one byte too small.
        _archives.Add(new(range, fault.EndsWith("digest") ? new('A', 32) : hash, bytes.Length + (fault.EndsWith("size") ? -1 : 0)));
    }
}
