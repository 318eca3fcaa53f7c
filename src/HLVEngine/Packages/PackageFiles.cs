using System.Runtime.InteropServices;

namespace HLVEngine.Packages;

/// <summary>The library's entry points to packed and loose files.</summary>
/// <remarks>The layers are those of the process, since any thread reads from them; each start of the game sets them up anew.</remarks>
public static unsafe class PackageFiles
{
    private static readonly PackageFileSystem Files = new();

    /// <summary>Changes with the content of the open packages, so that copies of their files can be known as outdated.</summary>
    public static ulong ContentStamp => Files.ContentStamp;

    /// <summary>Tells the library where the files lie that are shipped with the program: paths that begin with "assets://".</summary>
    public static void setupAssetFILEWrapper(string shippedAssets) => Files.ShippedAssets = shippedAssets;

    /// <summary>Chooses how packages are read. There is one way, and each package names its own.</summary>
    /// <exception cref="NotSupportedException">The library doesn't know the algorithm.</exception>
    public static void exp_af_SetAlgorithmID(int id)
    {
        if (id != PackageFormat.Algorithm)
            throw new NotSupportedException($"the package algorithm {id} is unknown");
    }

    /// <summary>Sets up a layer. Reads ask the layers by rising number.</summary>
    /// <param name="root">Its folder, which may be missing.</param>
    /// <param name="readsLooseFiles">Whether unpacked files below the folder are read too.</param>
    public static bool exp_af_InitPackageLayer(int layer, string root, bool readsLooseFiles)
        => Files.SetLayer(layer, root, readsLooseFiles);

    /// <summary>Says that nobody changes a layer's loose files while the program runs, so the library may remember their names.</summary>
    public static void exp_af_SetReadOnly(int layer, bool isReadOnly)
        => Files.Change(layer, old => old with { IsReadOnly = isReadOnly });

    /// <summary>Says whether the paths inside the layer's packages begin with the package's name.</summary>
    public static void exp_af_SetKeepFullPath(int layer, bool keepsFullPaths)
        => Files.Change(layer, old => old with { KeepsFullPaths = keepsFullPaths });

    /// <summary>Opens a package, so that paths "name/..." read from it. Opened again, it shows its new content.</summary>
    public static bool exp_af_OpenFilePackage(int layer, string packageFile, string name) => Files.Open(layer, packageFile, name);

    public static void exp_af_CloseAllFilePackages() => Files.CloseAll();

    public static void exp_af_CloseFilePackages(int layer) => Files.CloseAll(layer);

    /// <summary>Reads a file from the layers. The caller owns the buffer until it passes the address to the release.</summary>
    public static bool exp_af_ReadFileAllBytes(string path, out nint address, out int length)
    {
        bool isRead = Files.Read(path, out NativeBuffer content);
        (address, length) = (content.Address, content.Length);
        return isRead;
    }

    /// <summary>Reads a loose file by its full path, or by one below the layers' folders.</summary>
    public static bool exp_af_ReadSepFileAllBytes(string path, out nint address, out int length)
    {
        bool isRead = Files.ReadLooseFile(path, out NativeBuffer content);
        (address, length) = (content.Address, content.Length);
        return isRead;
    }

    /// <summary>Frees a buffer; address 0 is harmless.</summary>
    public static void exp_af_ReleaseFileBuffer(nint address) => NativeMemory.Free((void*)address);

    public static bool exp_af_IsFileExist(string path) => Files.Exists(path);
}
