using System.Runtime.InteropServices;
using System.Text;
using HLVEngine.Packages;

namespace Client.Core.Files;

/// <summary>The only road to resource files: whole-file reads from the package layers, from any thread.</summary>
/// <remarks>
/// A buffer belongs to whoever read it, until its address is passed to <see cref="ReleaseFileBuffer"/>.
/// Releasing address 0, as after a failed read, is harmless.
/// </remarks>
public static partial class NativeFileReader
{
    private static readonly PerWorld<string> PckPath = new(static () => ""), PreviewPath = new(static () => "");
    private static IResRecordTools? _listener; // hears of all threads; whoever sets it takes it away

    public static void SetAlgorithmID(int id) => PackageFiles.exp_af_SetAlgorithmID(id);

    public static bool InitPackageLayer(int layer, string root, bool readsLooseFiles)
        => PackageFiles.exp_af_InitPackageLayer(layer, root, readsLooseFiles);

    public static void SetReadOnly(int layer, bool isReadOnly) => PackageFiles.exp_af_SetReadOnly(layer, isReadOnly);

    public static void SetKeepFullPath(int layer, bool keepsFullPath) => PackageFiles.exp_af_SetKeepFullPath(layer, keepsFullPath);

    public static bool OpenFilePackage(int layer, string packageFile, string packageName)
        => PackageFiles.exp_af_OpenFilePackage(layer, packageFile, packageName);

    public static void CloseAllFilePackages() => PackageFiles.exp_af_CloseAllFilePackages();

    public static void CloseFilePackages(int layer) => PackageFiles.exp_af_CloseFilePackages(layer);

    public static string GetPckPath() => PckPath.Value;

    public static void SetPckPath(string path) => PckPath.Value = path;

    public static string GetPreviewPath() => PreviewPath.Value;

    public static void SetPreviewPath(string path) => PreviewPath.Value = path;

    /// <summary>Replaces the listener that hears of every read.</summary>
    public static void SetResRecordTools(IResRecordTools? listener) => Volatile.Write(ref _listener, listener);

    /// <summary>Reads a whole file. The listener hears of it first, whether or not there is such a file.</summary>
    public static bool ReadFileBuffer(string path, out nint address, out int length)
    {
        Volatile.Read(ref _listener)?.AddFile(path);
        return PackageFiles.exp_af_ReadFileAllBytes(path, out address, out length);
    }

    /// <summary>Reads a loose file by its full path.</summary>
    public static bool ReadSepFileBuffer(string path, out nint address, out int length)
        => PackageFiles.exp_af_ReadSepFileAllBytes(path, out address, out length);

    public static void ReleaseFileBuffer(nint address) => PackageFiles.exp_af_ReleaseFileBuffer(address);

    /// <summary>A file's bytes; none when it can't be read.</summary>
    public static byte[]? TryReadAllBytes(string path)
    {
        nint address = 0;
        try
        {
            if (!ReadFileBuffer(path, out address, out int length))
                return null;
            byte[] bytes = GC.AllocateUninitializedArray<byte>(length);
            Marshal.Copy(address, bytes, 0, length);
            return bytes;
        }
        finally
        {
            ReleaseFileBuffer(address);
        }
    }

    /// <exception cref="IOException">The file can't be read.</exception>
    public static byte[] ReadAllBytes(string path) => TryReadAllBytes(path) ?? throw Unreadable(path);

    /// <param name="path">The file.</param>
    /// <param name="encoding">None: UTF-8.</param>
    /// <exception cref="IOException">The file can't be read.</exception>
    public static string ReadAllText(string path, Encoding? encoding = null)
    {
        byte[] bytes = ReadAllBytes(path);
        encoding ??= Encoding.UTF8;
        ReadOnlySpan<byte> mark = encoding.Preamble;
        return encoding.GetString(mark.Length > 0 && bytes.AsSpan().StartsWith(mark) ? bytes.AsSpan(mark.Length) : bytes);
    }

    /// <summary>A file's buffer as a stream, without copying it. Dispose of the stream.</summary>
    /// <exception cref="IOException">The file can't be read.</exception>
    public static NativeBufferStream OpenStream(string path)
        => ReadFileBuffer(path, out nint address, out int length) ? new(address, length) : throw Unreadable(path);

    public static bool IsFileExist(string path) => PackageFiles.exp_af_IsFileExist(path);

    /// <summary>Moving pictures aren't converted: the answer is always 0.</summary>
    public static int gifConvertPng(string path) => 0;

    private static IOException Unreadable(string path) => new($"failed to read file: {path}");
}
