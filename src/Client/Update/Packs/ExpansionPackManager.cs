using Client.Lua;
using Client.Settings;
using Client.Update.Downloads;
using Client.Update.Program;

namespace Client.Update.Packs;

/// <summary>Optional packages of resources, which the game downloads and installs while it runs, when scripts want it.</summary>
/// <remarks>All members work from any thread; scripts and listeners are called on the main thread.</remarks>
[ForScripts]
public sealed partial class ExpansionPackManager
{
    private readonly string _folder;
    private readonly Downloader _downloads;
    private readonly PackRecords _file;
    private readonly Lock _lock = new(); // for the records, the list and the pack being installed; the queue is never called under it
    private readonly Dictionary<string, PackRecordState> _records;
    private volatile IReadOnlyList<ExpansionPackInfo> _packs = []; // never changed, only replaced
    private string _installingId = "";
    private volatile bool _isInstalling; // also while the new files are being opened
    private string _urlRoot = "";
    private LuaFunctionRef? _onDownload, _onInstall;

    /// <param name="assets">The folder of everything that is downloaded.</param>
    internal ExpansionPackManager(string assets)
    {
        _folder = Path.Join(assets, "expack");
        _downloads = new(GetDownloadTempDir());
        _downloads.TaskFinished += OnTaskFinished;
        _file = new(Path.Join(_folder, "record.xml"));
        _records = _file.Load();
    }

    /// <summary>After a download has ended, well or badly.</summary>
    [NotForScripts]
    public event EventHandler<PackEventArgs>? PackDownloaded;

    public static ExpansionPackManager Instance => World.Current.System<Installation>().Packs;

    /// <summary>The packs that players may have, in the publisher's order.</summary>
    public IReadOnlyList<ExpansionPackInfo> PackInfoList => _packs;

    /// <summary>Makes sure that what installing needs is there.</summary>
    public void Touch() => UpdateFlow.Touch();

    /// <summary>Sets what stands before the packs' addresses from the next refresh on.</summary>
    public void SetPackUrlRoot(string root) => _urlRoot = root;

    /// <summary>Reads the list of packs anew. The old one stays when there is no sound one.</summary>
    public void RefreshGetExpansionPackInfoList()
    {
        if ((ClientHost.Instance.UseExpansionPack ? PackList.Read(_urlRoot) : []) is not { } packs)
            return;
        foreach (ExpansionPackInfo pack in packs)
            _downloads.AddTask(pack.md5, pack.url);
        lock (_lock)
            _packs = packs;
    }

    /// <summary>Adds a pack that the publisher's list doesn't have.</summary>
    public void AddExpansionPackInfo(string id, string name, string url, string md5)
    {
        ExpansionPackInfo pack = new(id, name, url, md5);
        if (!PackList.IsSound(pack))
        {
            Log.Warning($"this expansion pack can't be used: {pack}");
            return;
        }
        _downloads.AddTask(md5, url);
        lock (_lock)
            _packs = [.. _packs, pack];
    }

    /// <returns>False when there is no such pack.</returns>
    public bool FindPackInfo(string id, out ExpansionPackInfo info)
    {
        info = PackInfoList.FirstOrDefault(pack => pack.id == id);
        return info.id is not null;
    }

    public PackStateType GetPackStateType(string id)
    {
        lock (_lock)
        {
            if (!FindPackInfo(id, out _))
                return PackStateType.NotListed;
            if (!_records.TryGetValue(id, out PackRecordState state))
                return PackStateType.NotDownloaded;
            return state == PackRecordState.Installed ? PackStateType.Installed : PackStateType.Downloaded;
        }
    }

    /// <summary>Where the checked files of packs lie until they are installed.</summary>
    public string GetDownloadedDir() => Path.Join(_folder, "pack");

    /// <summary>Where packs lie while they are being downloaded.</summary>
    public string GetDownloadTempDir() => Path.Join(_folder, "temp");

    /// <summary>Where the checked file of a pack lies until it is installed.</summary>
    public string MakePackFilePath(string id) => Path.Join(GetDownloadedDir(), id);

    private sealed class Installation : WorldSystem
    {
        public readonly ExpansionPackManager Packs = new(ClientHost.Instance.AssetsPath!);

        public override void ShutDown() => Packs._downloads.Dispose();
    }
}
