using System.Diagnostics;
using System.Text;
using Client.Core.Files;
using NativeBufferStream = Client.Core.Files.NativeFileReader.NativeBufferStream;

namespace Client.Res.Files;

/// <summary>Opens resource files on the calling thread, or on one of two worker threads: one for maps, one for the rest.</summary>
/// <remarks>Whoever gets a stream disposes of it. Callbacks run on the worker that opened the file.</remarks>
public sealed class FileLoader : ScriptComponent
{
    private static readonly List<(string Path, double Seconds)> IoLog = []; // also the lock of all that belongs to the log
    private static volatile bool _isLogging;
    private static Stopwatch _stopwatch = new();

    private readonly FileLoadWorker _generalWorker = new();
    private readonly FileLoadWorker _mapWorker = new();

    public static FileLoader Instance
        => field = field.IfExists() ?? new GameObject(nameof(FileLoader)) { SurvivesSceneLoads = true }.AddComponent<FileLoader>();

    /// <summary>Opens a file on the calling thread; none when it can't be read.</summary>
    public static NativeBufferStream? LoadFile(string path)
    {
        if (!_isLogging)
            return OpenStreamOrNull(path);
        lock (IoLog) // files are opened in turn, so that the times are those of single reads
        {
            TimeSpan start = _stopwatch.Elapsed;
            NativeBufferStream? stream = OpenStreamOrNull(path);
            if (stream is not null)
                IoLog.Add((path, (_stopwatch.Elapsed - start).TotalSeconds));
            return stream;
        }
    }

    public static void AsyncLoadFile(string path, Action<NativeBufferStream?> callback)
        => Instance._generalWorker.Run(() => LoadFile(path), callback, _ => callback(null));

    public static void AsyncLoadFileForMap(string path, Action<NativeBufferStream?> callback)
        => Instance._mapWorker.Run(() => LoadFile(path), callback, _ => callback(null));

    /// <summary>0 lowest, 1 below normal, 2 normal, 3 above normal, 4 highest. Linux doesn't tell threads apart by it.</summary>
    public static void SetThreadPriority(int priority) => Instance._generalWorker.SetPriority(ToPriority(priority));

    public static void SetThreadPriorityForMap(int priority) => Instance._mapWorker.SetPriority(ToPriority(priority));

    /// <summary>Switches the log of reading times; switching it on starts it anew.</summary>
    public static void EnableLog(bool on)
    {
        lock (IoLog)
        {
            _isLogging = on;
            if (!on)
                return;
            _stopwatch = Stopwatch.StartNew();
            IoLog.Clear();
        }
    }

    public static string GetLog()
    {
        lock (IoLog)
        {
            StringBuilder text = new("=============iolog=============\n");
            foreach ((string path, double seconds) in IoLog)
                text.Append($"{path} @ {seconds * 1000} ms\n");
            return text.Append($"total time: {IoLog.Sum(entry => entry.Seconds) * 1000} ms\n").ToString();
        }
    }

    public override void OnQuit() => StopWorkers();

    public override void OnDestroy() => StopWorkers();

    private static NativeBufferStream? OpenStreamOrNull(string path)
    {
        try
        {
            return NativeFileReader.OpenStream(path);
        }
        catch (IOException)
        {
            return null;
        }
    }

    private static ThreadPriority ToPriority(int priority) => (ThreadPriority)Math.Clamp(priority, 0, (int)ThreadPriority.Highest);

    private void StopWorkers()
    {
        _generalWorker.Stop();
        _mapWorker.Stop();
    }
}
