using Client.Core.Files;
using Client.Settings;
using Client.Update.Panels;
using Client.Update.Program;
using HLVEngine.Patcher;

namespace Client.Update.Resources;

/// <summary>The bridge to the patcher: runs its long operations on a thread of their own, and serves it meanwhile.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed partial class GameDataInstaller : WorldSystem<GameDataInstaller>
{
    private readonly PatcherModule _patcher = new();
    private Task _work = Task.CompletedTask;
    private volatile bool _workerStarted; // from then on the patcher's questions wait for the player
    private volatile int _result;
    private PatcherInitRecord _initRecord = new();
    private string _resBasePath = "";

    public GameDataInstaller() => RegisterCallbacks();

    /// <summary>Tells the patcher where everything lies.</summary>
    /// <param name="record">See <see cref="DescribeInstallation"/>.</param>
    /// <param name="resBasePath">The folder of the shipped resources.</param>
    public void Init(PatcherInitRecord record, string resBasePath)
    {
        (_initRecord, _resBasePath) = (record, resBasePath);
        _patcher.Patcher_init(record);
    }

    /// <summary>What the patcher has to know of this installation; the server is still to be named.</summary>
    public static PatcherInitRecord DescribeInstallation()
    {
        ClientHost host = ClientHost.Instance;
        return new()
        {
            resBaseVersion = UpdateProgressView.GetResBaseVersion(),
            backupAssetsPath = host.BackupAssetsPath!,
            assetsPath = host.AssetsPath!,
            previewPath = NativeFileReader.GetPreviewPath(),
            cachePath = host.AssetsPath + "/cache",
            previewSwitch = GameUpdater.GetPreviewSwitch(),
            packageDir = ClientHost.pathcode.packageDir,
            packages = GamePackages.List().ToDictionary(package => package.Name, package => package.File),
        };
    }

    /// <summary>Has the patcher find out what is installed and what the server has.</summary>
    /// <returns>False when it is still busy.</returns>
    public bool StartInitResource() => StartWorker(() => _result = (int)_patcher.Patcher_initresource());

    /// <summary>Has the patcher bring what the server has.</summary>
    /// <inheritdoc cref="StartInitResource"/>
    public bool StartAutoUpdate() => StartWorker(() => _result = (int)_patcher.Patcher_autoupdate());

    public bool IsRunning() => !_work.IsCompleted;

    /// <summary>Means something once the patcher no longer runs.</summary>
    public PatcherResult GetResult() => (PatcherResult)_result;

    /// <summary>Whether it has failed for want of room.</summary>
    public bool IsDiskFull() => _patcher.Patcher_isDiskFull();

    public UpdateStage GetUpdateStage() => _patcher.Patcher_getUpdateStage();

    /// <summary>Bytes.</summary>
    public long GetUpdateTotalSize() => _patcher.Patcher_getUpdateTotalSize();

    public PatchVersion GetLocalVersion() => _patcher.Patcher_getLocalVersion();

    public PatchVersion GetServerVersion() => _patcher.Patcher_getServerVersion();

    /// <summary>The version of the resources that the game runs with.</summary>
    public PatchVersion LoadLocalVersion()
    {
        EnsureInit();
        return _patcher.Patcher_loadLocalVersion();
    }

    /// <summary>The digest of the server's newest preview; none when this installation tries none out.</summary>
    public string? GetServerPreviewPackMd5() => _patcher.Patcher_getServerPreviewPackMd5();

    /// <summary>The digest of the installed preview; none when there is none.</summary>
    public string? LoadPreviewPackMd5()
    {
        EnsureInit();
        return _patcher.Patcher_loadPreviewPackMd5();
    }

    /// <summary>Makes sure before packages are opened that they are a whole set, also after an update that was cut off.</summary>
    public void FinishInstallation()
    {
        EnsureInit();
        _patcher.Patcher_finishinstallation();
    }

    /// <remarks>Builds and players that don't look for updates have told the patcher nothing.</remarks>
    private void EnsureInit()
    {
        if (_initRecord.url.Length == 0)
            Init(DescribeInstallation(), ClientHost.GetResBaseRelativePath());
    }

    private bool StartWorker(Action operation)
    {
        if (IsRunning())
            return false;
        (_workerStarted, _result) = (true, (int)PatcherResult.OK);
        _work = Task.Factory.StartNew(() =>
        {
            try
            {
                operation();
            }
            catch (Exception error)
            {
                _result = (int)PatcherResult.Failed;
                Log.Exception(error);
            }
        }, TaskCreationOptions.LongRunning);
        return true;
    }
}
