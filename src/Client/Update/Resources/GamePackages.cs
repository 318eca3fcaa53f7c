using Client.Core.Files;
using Client.Settings;
using Client.Update.Program;

namespace Client.Update.Resources;

/// <summary>The packages that all resources of the game lie in.</summary>
public sealed class GamePackages : WorldSystem
{
    private const int PackageAlgorithm = 161;

    private bool _isPreview;
    private string _faulty = "";

    /// <summary>Whether the packages of the next version were opened over the usual ones.</summary>
    public static bool IsPreview => Running._isPreview;

    /// <summary>The package that couldn't be opened last.</summary>
    public static string Faulty => Running._faulty;

    private static GamePackages Running => World.Current.System<GamePackages>();

    /// <summary>The name under which each package is opened, and its file in the folder of packages.</summary>
    public static (string Name, string File)[] List()
    {
        PathCode path = ClientHost.pathcode;
        (string Name, string File)[] packages =
        [
            ("3rd", path.package3rd), ("arts", path.packageArts), ("configs", path.packageConfigs),
            ("data", path.packageData), ("lua", path.packageLua), ("maps", path.packageMaps),
            ("models", path.packageModels), ("shaders", path.packageShaders), ("sound", path.packageSound),
        ];
        return Array.ConvertAll(packages, static package => (package.Name, package.File + ".png"));
    }

    /// <summary>Opens them; runs again after a patch.</summary>
    /// <returns>False when one is missing; the game can't start then.</returns>
    public static bool Open()
    {
        GameDataInstaller.Instance.FinishInstallation();
        SetUpLayers();
        string folder = ClientHost.pathcode.packageDir;
        (string Name, string File)[] packages = Array.ConvertAll(List(), package => (package.Name, $"{folder}/{package.File}"));
        bool isPreview = GameUpdater.GetPreviewSwitch() && OpenPreviewPackages(packages);
        foreach ((string name, string file) in packages)
        {
            if (OpenPackage(name, file))
                continue;
            Running._faulty = File.Exists(UpdatedPath(file)) ? UpdatedPath(file) : $"{ClientHost.Instance.BackupAssetsPath}/{file}";
            return false;
        }
        Running._isPreview = isPreview;
        Log.Info("success to open pck");
        return true;
    }

    public override void ShutDown() => NativeFileReader.CloseAllFilePackages();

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
        ClientHost host = ClientHost.Instance;
        bool isUpdated = NativeFileReader.OpenFilePackage(PackageLayers.Assets, file, name);
        if (host.isIosReview)
            NativeFileReader.OpenFilePackage(PackageLayers.Review, file, name);
        bool isShipped = NativeFileReader.OpenFilePackage(PackageLayers.Shipped, file, name);
        if (isUpdated || host.SepFile || (isShipped && !File.Exists(UpdatedPath(file))))
            return true;
        Log.Error($"Failed to open resource package: {file}");
        return false;
    }

    private static string UpdatedPath(string package) => Path.Join(ClientHost.Instance.AssetsPath, package);

    private static void SetUpLayers()
    {
        ClientHost host = ClientHost.Instance;
        string assets = host.AssetsPath!, shipped = host.BackupAssetsPath!;
        NativeFileReader.SetAlgorithmID(PackageAlgorithm);
        SetUp(PackageLayers.Downloaded, NativeFileReader.GetPckPath());
        SetUp(PackageLayers.Preview, NativeFileReader.GetPreviewPath(), readsLooseFiles: false);
        SetUp(PackageLayers.Assets, assets, readsLooseFiles: host.SepFile);
        SetUp(PackageLayers.Review, Path.Combine(shipped, ClientHost.pathcode.backupLayerDir));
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
