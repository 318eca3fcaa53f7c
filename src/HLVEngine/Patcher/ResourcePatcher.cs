using System.Security.Cryptography;
using HLVEngine.Packages;

namespace HLVEngine.Patcher;

/// <summary>Compares the installed resources with the server's, fetches the archives in between, and installs them as one.</summary>
/// <param name="settings">Where everything lies.</param>
/// <param name="callbacks">What the program does for the patcher.</param>
internal sealed class ResourcePatcher(PatcherInitRecord settings, PatcherCallbacks callbacks)
{
    /// <summary>The buttons of a message box and the answers, as the program numbers them.</summary>
    private const int OkBox = 1, YesNoBox = 2, OkAnswer = 1, YesAnswer = 2;

    private const int ListTimeout = 30_000; // milliseconds

    private const long MostList = 16 << 20; // bytes

    /// <summary>Unpacking takes about as much room again as the archives.</summary>
    private const int RoomFactor = 3;

    private const double Megabyte = 1024 * 1024;

    private readonly PatcherTexts _texts = new(settings.stringTable);
    private readonly InstalledPackages _present = new(Path.Join(settings.assetsPath, settings.packageDir));
    private readonly InstalledPackages _preview = new(Path.Join(settings.previewPath, settings.packageDir));
    private readonly string _downloads = Path.Join(settings.cachePath, "patches");

    private volatile VersionList? _list;
    private volatile PatcherVersions _versions = new(PatchVersion.Invalid, PatchVersion.Invalid);
    private volatile UpdateStage _stage;
    private long _totalSize;

    public UpdateStage Stage => _stage;

    public long TotalSize => Volatile.Read(ref _totalSize);

    public PatcherVersions Versions => _versions;

    /// <summary>None when no preview is tried out.</summary>
    public string? ServerPreviewDigest => settings.previewSwitch ? FindNewest()?.hash.ToLowerInvariant() : null;

    /// <summary>The packages that updates go to. Those of the preview come whole, the others lie over the shipped ones.</summary>
    private InstalledPackages Target => settings.previewSwitch ? _preview : _present;

    private PatchVersion Base => settings.previewSwitch ? default : settings.resBaseVersion;

    public PatcherResult Check() => Run(UpdateStage.Check, () =>
    {
        callbacks.SetStatusText(_texts["checking"]);
        callbacks.SetTotalProgress(0);
        if (!settings.backupAssetsPath.Contains("://", StringComparison.Ordinal) && !Directory.Exists(settings.backupAssetsPath)
            && !callbacks.CopyResBaseFiles())
            throw new IOException("the shipped resources can't be copied");
        FinishInstallation();
        if (FindDamage() is { } damage)
        {
            LibraryLog.Warning($"updates are installed anew: {damage}");
            GoBackToBase();
        }
        _versions = new(LoadLocalVersion(), PatchVersion.Invalid);
        VersionList list = VersionList.Parse(settings.versionTxt.Length > 0 ? settings.versionTxt : FetchList());
        if (list.Project != settings.project)
            throw new InvalidDataException($"the server's resources belong to \"{list.Project}\", not to \"{settings.project}\"");
        _list = list;
        _versions = _versions with { Server = list.Newest };
        return PatcherResult.OK;
    });

    public PatcherResult Update() => Run(UpdateStage.Ask, () =>
    {
        VersionList list = _list ?? throw new InvalidDataException("nobody has looked for updates yet");
        PatchVersion local = LoadLocalVersion();
        if (list.Newest < local && settings.resBaseCanDowngrade)
        {
            GoBackToBase();
            local = Base;
        }
        if (list.Newest > local)
        {
            List<PatchArchiveEntry> way = list.FindWay(local, list.Newest)
                ?? throw new InvalidDataException($"the server has no way from {local} to {list.Newest}");
            if (!MayDownload(way))
                return local < settings.minResourceVersion ? Fail("the player declines what the program needs") : PatcherResult.Cancel;
            if (!Download(way))
                return PatcherResult.Failed;
            Install(way);
            callbacks.DeleteDirectory(_downloads);
            local = list.Newest;
        }
        _versions = _versions with { Local = local };
        callbacks.SetTotalProgress(1);
        callbacks.SetStatusText(_texts["up to date"]);
        return local < settings.minResourceVersion
            ? throw new InvalidDataException($"the program needs resources from {settings.minResourceVersion} on, and the server has {list.Newest}")
            : PatcherResult.OK;
    });

    public PatcherResult InstallPack(string file, string id, double progressStart, double progressEnd) => Run(UpdateStage.Install, () =>
    {
        callbacks.SetStatusText(_texts["installing"]);
        callbacks.SetTotalProgress(progressStart);
        InstalledVersion installed = _present.Load() ?? new(settings.resBaseVersion, settings.resBaseVersion, "");
        using PackageUpdate update = new(_present, settings.packages);
        PatchManifest manifest = PatchArchive.Read(file, update.Add);
        if (settings.project.Length > 0 && manifest.Project != settings.project)
            throw new InvalidDataException($"the pack {id} belongs to \"{manifest.Project}\"");
        update.Install(installed);
        callbacks.SetTotalProgress(progressEnd);
        return PatcherResult.OK;
    });

    /// <summary>Makes sure that the packages on the disk are a whole set that fits the shipped one.</summary>
    public void FinishInstallation()
    {
        try
        {
            _preview.Finish();
            _present.Finish();
            if (_present.Load() is not { } installed
                || !(settings.resBaseVersion < installed.Base || settings.resBaseVersion > installed.Version))
                return;
            LibraryLog.Warning($"updates to {installed.Version} give way to the shipped resources {settings.resBaseVersion}");
        }
        catch (InvalidDataException error)
        {
            LibraryLog.Warning($"{_present.Folder} gives way to the shipped resources: {error.Message}");
        }
        _present.Drop();
        callbacks.ClearInstalledExpansionPack();
    }

    public PatchVersion LoadLocalVersion() => Load(Target)?.Version ?? Base;

    public string? LoadPreviewDigest() => Load(_preview)?.Digest;

    private static InstalledVersion? Load(InstalledPackages packages)
    {
        try
        {
            return packages.Load();
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            LibraryLog.Warning($"{packages.Folder}: {error.Message}");
            return null;
        }
    }

    private static bool IsIntact(string file, PatchArchiveEntry archive)
    {
        using FileStream stream = File.OpenRead(file);
        return stream.Length == archive.size
            && Convert.ToHexString(MD5.HashData(stream)).Equals(archive.hash, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Runs an operation; whatever goes wrong with files, the server or the disk makes it fail.</summary>
    private PatcherResult Run(UpdateStage stage, Func<PatcherResult> operation)
    {
        _stage = stage;
        Volatile.Write(ref _totalSize, 0);
        try
        {
            return operation();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return Fail(error.Message);
        }
        finally
        {
            _stage = UpdateStage.None;
        }
    }

    private PatcherResult Fail(string reason)
    {
        LibraryLog.Warning($"the resource update has failed: {reason}");
        callbacks.SetErrorText(reason);
        return PatcherResult.Failed;
    }

    private PatchArchiveEntry? FindNewest() => _list is { } list ? list.FindWay(Base, list.Newest)?.LastOrDefault() : null;

    private string FetchList()
    {
        Directory.CreateDirectory(_downloads);
        string file = Path.Join(_downloads, "version.txt");
        DownloadCallbacks limit = new() { Largest = MostList };
        return callbacks.DownloadFile($"{settings.url}/version.txt", file, ListTimeout, limit)
            ? File.ReadAllText(file)
            : throw new IOException("the version list can't be fetched");
    }

    private void GoBackToBase()
    {
        Target.Drop();
        if (!settings.previewSwitch)
            callbacks.ClearInstalledExpansionPack();
    }

    /// <summary>Opens each updated package, and reads the important files.</summary>
    /// <returns>What is damaged; none when nothing is.</returns>
    private string? FindDamage()
    {
        string[] important = settings.importantList.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        try
        {
            foreach ((string name, string file) in settings.packages)
            {
                string path = Path.Join(Target.Folder, file);
                if (!File.Exists(path))
                    continue;
                using PackageReader package = new(path);
                foreach (string wanted in important.Select(PackagePath.Fold).Where(wanted => wanted.StartsWith(name + "/", StringComparison.OrdinalIgnoreCase)))
                {
                    if (package.Read(System.Text.Encoding.UTF8.GetBytes(wanted[(name.Length + 1)..]), out NativeBuffer content))
                        content.Release();
                }
            }
            return null;
        }
        catch (InvalidDataException error)
        {
            return error.Message;
        }
    }

    /// <summary>Asks the player where a download costs him money, and looks whether there is room for it.</summary>
    private bool MayDownload(List<PatchArchiveEntry> way)
    {
        long size = way.Sum(archive => archive.size);
        (bool mustAsk, bool isAllowed) = callbacks.NeedConfirmWirelessDownloading();
        if (mustAsk)
        {
            string question = _texts["mobile data"].Replace("{0}", $"{size / Megabyte:0.0} MB", StringComparison.Ordinal);
            isAllowed = callbacks.PopMessageBox(question, YesNoBox) is YesAnswer or OkAnswer;
            callbacks.SetConfirmWirelessDownloadingResult(isAllowed);
        }
        if (!isAllowed)
            return false;
        if (callbacks.CheckDiskFreeSpace(settings.assetsPath, (ulong)size * RoomFactor))
            return true;
        callbacks.PopMessageBox(_texts["no disk space"], OkBox);
        throw new IOException("the disk is full");
    }

    private bool Download(List<PatchArchiveEntry> way)
    {
        Directory.CreateDirectory(_downloads);
        HashSet<string> wanted = [.. way.Select(archive => Path.GetFileName(PathOf(archive)))];
        callbacks.ForEachFile(_downloads, file =>
        {
            if (!wanted.Any(name => Path.GetFileName(file).StartsWith(name, StringComparison.Ordinal))) // half a download has a longer name
                File.Delete(file);
        });
        Volatile.Write(ref _totalSize, way.Sum(archive => archive.size));
        _stage = UpdateStage.Download;
        long done = 0;
        for (int i = 0; i < way.Count; i++)
        {
            callbacks.SetStatusText(_texts["downloading"].Replace("{0}", $"{i + 1}/{way.Count}", StringComparison.Ordinal));
            while (!Fetch(way[i], done))
            {
                if (callbacks.PopMessageBox(_texts["download failed"], YesNoBox) != YesAnswer)
                    return false;
            }
            done += way[i].size;
        }
        return true;
    }

    /// <param name="archive">What to download.</param>
    /// <param name="before">Bytes that the update has downloaded already.</param>
    private bool Fetch(PatchArchiveEntry archive, long before)
    {
        string file = PathOf(archive);
        if (File.Exists(file))
        {
            if (IsIntact(file, archive))
                return true;
            File.Delete(file);
        }
        string folder = settings.packDownloadUrl.Length > 0 ? settings.packDownloadUrl : settings.url + "/patches";
        DownloadCallbacks reports = new()
        {
            Largest = archive.size,
            onProgressChange = received =>
            {
                callbacks.SetCurrentProgress((double)received / archive.size);
                callbacks.SetTotalProgress((double)(before + received) / TotalSize);
                return received <= archive.size; // a server that sends more than it has announced
            },
            onRetError = kind => callbacks.SetErrorText($"{archive.Name}: {kind}"),
            onNetError = (status, answer) => callbacks.SetErrorText($"{archive.Name}: network status {status}, server status {answer}"),
        };
        if (!callbacks.DownloadFileResumable($"{folder.TrimEnd('/')}/{Path.GetFileName(file)}", file, reports))
            return false;
        if (IsIntact(file, archive))
            return true;
        callbacks.SetErrorText($"{archive.Name} isn't the archive of the version list");
        File.Delete(file);
        return false;
    }

    private string PathOf(PatchArchiveEntry archive)
        => settings.packExt.TrimStart('.') is var ending && ending.All(char.IsAsciiLetterOrDigit) // the server has named it
            ? Path.Join(_downloads, $"{archive.Name}.{ending}")
            : throw new InvalidDataException($"archives can't end in \"{settings.packExt}\"");

    private void Install(List<PatchArchiveEntry> way)
    {
        _stage = UpdateStage.Install;
        callbacks.SetStatusText(_texts["installing"]);
        callbacks.SetTotalProgress(0);
        using PackageUpdate update = new(Target, settings.packages);
        for (int i = way.Count - 1; i >= 0; i--) // newest first: what it has, the older ones needn't write
        {
            int done = way.Count - 1 - i;
            PatchManifest manifest = PatchArchive.Read(PathOf(way[i]), update.Add, read => callbacks.SetTotalProgress((done + read) / way.Count));
            if (manifest.Project != settings.project || $"{manifest.From}-{manifest.To}" != way[i].versionRange)
                throw new InvalidDataException($"{way[i].Name} holds another update than its name says");
        }
        if (settings.previewSwitch)
            update.AddAllPackages();
        update.Install(new(way[^1].toVersion, Load(Target)?.Base ?? Base, way[^1].hash.ToLowerInvariant()));
    }
}
