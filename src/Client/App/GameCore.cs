using Client.Cameras;
using Client.Core.Files;
using Client.Diagnostics;
using Client.Input;
using Client.Res.Parking;
using Client.Settings;
using Client.Skills;
using Client.Timers;
using Client.Update.Program;
using Engine;

namespace Client.App;

/// <summary>Owns the server clock and the main camera, and opens the resource packages.</summary>
public sealed class GameCore
{
    private const int PackageAlgorithm = 161;

    private static GameCore? _instance;

    private bool _previewPackagesOpened;

    private GameCore() { }

    /// <summary>Made at its first use, which may be a fixed step before the start-up has finished.</summary>
    public static GameCore Instance => _instance ??= new();

    public TimeUtil timeUtil { get; } = new();

    public MainCamera mainCamera { get; } = new(mode: 0);

    public KnockUpMotionTable knockUpTable { get; } = KnockUpMotionTable.Instance;

    public IntervalTimer intervalTimer { get; } = new(period: 2f);

    /// <summary>Above 0 the client's own game data isn't sent to the server.</summary>
    public float gameDataHold { get; set; }

    /// <summary>The package that couldn't be opened last.</summary>
    public string FaultyPackage { get; private set; } = "";

    /// <returns>False when a package is missing; the game can't start then.</returns>
    public bool Init()
    {
        TouchInput.SetSimulate(false);
        if (!OpenFilePackages())
        {
            Log.Error("Failed to initialize file packages");
            return false;
        }
        ResCache.Instance.Init();
        return true;
    }

    public bool Tick(float seconds) => timeUtil.Tick(seconds);

    public void LateTick(float seconds) => mainCamera.Tick(seconds);

    public void FixedTick(float seconds) => knockUpTable.Tick(seconds);

    public string GetDeviceInfo() => DeviceInfoText.Build();

    /// <summary>Whether the packages of the next version were opened over the usual ones.</summary>
    public bool GetPreviewState() => _previewPackagesOpened;

    public void ClosePackages() => NativeFileReader.CloseAllFilePackages();

    /// <summary>Opens the resource packages; runs again after a patch.</summary>
    public bool OpenFilePackages()
    {
        SetUpLayers();
        PathCode path = EntryPoint.pathcode;
        (string Name, string File)[] packages =
        [
            ("3rd", path.package3rd), ("arts", path.packageArts), ("configs", path.packageConfigs),
            ("data", path.packageData), ("lua", path.packageLua), ("maps", path.packageMaps),
            ("models", path.packageModels), ("shaders", path.packageShaders), ("sound", path.packageSound),
        ];
        for (int i = 0; i < packages.Length; i++)
            packages[i].File = $"{path.packageDir}/{packages[i].File}.png";
        bool isPreview = GameUpdater.GetPreviewSwitch() && OpenPreviewPackages(packages);
        foreach ((string name, string file) in packages)
        {
            if (OpenPackage(name, file))
                continue;
            FaultyPackage = File.Exists(UpdatedPath(file)) ? UpdatedPath(file) : $"{EntryPoint.Instance.BackupAssetsPath}/{file}";
            return false;
        }
        _previewPackagesOpened = isPreview;
        Log.Info("success to open pck");
        return true;
    }

    /// <summary>Opens the next version's packages, all or none: mixed with the present ones they wouldn't fit together.</summary>
    private static bool OpenPreviewPackages((string Name, string File)[] packages)
    {
        foreach ((string name, string file) in packages)
        {
            if (NativeFileReader.OpenFilePackage(PackageLayers.Preview, file, name))
                continue;
            Log.Warning($"Failed to open preview package: {file}; playing the present version");
            NativeFileReader.CloseFilePackages(PackageLayers.Preview);
            return false;
        }
        return true;
    }

    /// <remarks>A fresh installation has only what was shipped with it; a damaged update isn't made up for by older files.</remarks>
    private static bool OpenPackage(string name, string file)
    {
        EntryPoint entry = EntryPoint.Instance;
        bool isUpdated = NativeFileReader.OpenFilePackage(PackageLayers.Assets, file, name);
        if (entry.isIosReview)
            NativeFileReader.OpenFilePackage(PackageLayers.Review, file, name);
        bool isShipped = NativeFileReader.OpenFilePackage(PackageLayers.Shipped, file, name);
        if (isUpdated || entry.SepFile || (isShipped && !File.Exists(UpdatedPath(file))))
            return true;
        Log.Error($"Failed to open resource package: {file}");
        return false;
    }

    private static string UpdatedPath(string package) => Path.Join(EntryPoint.Instance.AssetsPath, package);

    private static void SetUpLayers()
    {
        EntryPoint entry = EntryPoint.Instance;
        string assets = entry.AssetsPath!, shipped = entry.BackupAssetsPath!;
        NativeFileReader.SetAlgorithmID(PackageAlgorithm);
        SetUp(PackageLayers.Downloaded, NativeFileReader.GetPckPath());
        SetUp(PackageLayers.Preview, NativeFileReader.GetPreviewPath(), readsLooseFiles: false);
        SetUp(PackageLayers.Assets, assets, readsLooseFiles: entry.SepFile);
        SetUp(PackageLayers.Review, Path.Combine(shipped, EntryPoint.pathcode.backupLayerDir));
        SetUp(PackageLayers.Shipped, shipped);
        SetUp(PackageLayers.Writable, assets, isReadOnly: false);

        static void SetUp(int layer, string root, bool readsLooseFiles = true, bool isReadOnly = true)
        {
            NativeFileReader.InitPackageLayer(layer, root, readsLooseFiles);
            NativeFileReader.SetReadOnly(layer, isReadOnly);
            NativeFileReader.SetKeepFullPath(layer, false);
        }
    }
}
