using Client.Core;
using NativeBufferStream = Client.Core.Files.NativeFileReader.NativeBufferStream;

namespace Client.Res.Files;

/// <summary>Opens resource files on the calling thread, or on one of two worker threads: one for maps, one for the rest.</summary>
/// <remarks>Whoever gets a stream disposes of it. Callbacks run on the worker that opened the file.</remarks>
public sealed class FileLoader : ScriptComponent
{
    private readonly FileLoadWorker _generalWorker = new();
    private readonly FileLoadWorker _mapWorker = new();

    public static FileLoader Instance => Singleton<FileLoader>.Instance;

    private static FileReadLog ReadLog => World.Current.System<FileReadLog>();

    /// <summary>Opens a file on the calling thread; none when it can't be read.</summary>
    public static NativeBufferStream? LoadFile(string path) => ReadLog.Open(path);

    public static void AsyncLoadFile(string path, Action<NativeBufferStream?> callback) => Load(Instance._generalWorker, path, callback);

    public static void AsyncLoadFileForMap(string path, Action<NativeBufferStream?> callback) => Load(Instance._mapWorker, path, callback);

    /// <summary>0 lowest, 1 below normal, 2 normal, 3 above normal, 4 highest. Linux doesn't tell threads apart by it.</summary>
    public static void SetThreadPriority(int priority) => Instance._generalWorker.SetPriority(ToPriority(priority));

    public static void SetThreadPriorityForMap(int priority) => Instance._mapWorker.SetPriority(ToPriority(priority));

    /// <summary>Switches the log of reading times; switching it on starts it anew.</summary>
    public static void EnableLog(bool on) => ReadLog.Switch(on);

    public static string GetLog() => ReadLog.ToString();

    public override void OnQuit() => StopWorkers();

    public override void OnDestroy() => StopWorkers();

    private static void Load(FileLoadWorker worker, string path, Action<NativeBufferStream?> callback)
    {
        FileReadLog log = ReadLog; // the worker may outlive this world
        worker.Run(() => log.Open(path), callback, _ => callback(null));
    }

    private static ThreadPriority ToPriority(int priority) => (ThreadPriority)Math.Clamp(priority, 0, (int)ThreadPriority.Highest);

    private void StopWorkers()
    {
        _generalWorker.Stop();
        _mapWorker.Stop();
    }
}
