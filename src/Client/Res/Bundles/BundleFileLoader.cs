using System.Collections;
using Client.Core.Threads;
using Client.Res.Files;
using Engine.Assets;
using HLVEngine.Packages;
using NativeBufferStream = Client.Core.Files.NativeFileReader.NativeBufferStream;

namespace Client.Res.Bundles;

/// <summary>Turns the path of a bundle file into an open bundle and its header.</summary>
/// <remarks>
/// Files are read on a worker thread, or at once where the caller asks for it. Bundles are created on the main thread,
/// under the budget of one work queue, so that a burst of loads spreads over frames.
/// </remarks>
public sealed partial class BundleFileLoader : WorldSystem
{
    private readonly TaskQueue _queue = new("ResourceLoader");
    private volatile int _createImmediateThreshold;

    private static BundleFileLoader Running => World.Current.System<BundleFileLoader>();

    /// <summary>Sets the file length in bytes from which bundles are created beside the running game.</summary>
    public static void SetCreateImmediateThreshold(int bytes) => Running._createImmediateThreshold = bytes;

    public static int GetCreateImmediateThreshold() => Running._createImmediateThreshold;

    /// <summary>Sets how many seconds of a frame loading may take; 0: no limit.</summary>
    public static void SetLoadTimeLimit(float seconds) => Running._queue.SetActionTimeLimit(seconds);

    public static float GetLoadTimeLimit() => Running._queue.GetActionTimeLimit();

    /// <summary>Sets how many loading steps a frame may take; 0: no limit.</summary>
    public static void SetLoadCountLimit(int count) => Running._queue.SetActionCountLimit(count);

    /// <summary>The queue of all main-thread work that belongs to loading.</summary>
    public static TaskQueue GetTaskQueue()
    {
        TaskQueue queue = Running._queue;
        queue.EnsureRunner();
        return queue;
    }

    /// <summary>Loads a bundle. The callback may run inside this call.</summary>
    /// <param name="path">The bundle's resource path.</param>
    /// <param name="syncIO">Reads the file inside this call.</param>
    /// <param name="createImmediate">Creates also a big bundle in one go.</param>
    /// <param name="callback">Gets the result, exactly once.</param>
    public static void LoadBundleAsync(string path, bool syncIO, bool createImmediate, BundleLoadedCallback? callback)
    {
        BundleFileLoader loader = Running;
        loader._queue.EnsureRunner();
        loader.DropOutdatedSplits();
        if (FindSplit(path) is { } body && File.Exists(body) && File.Exists(body + HeaderExtension) && IsCacheOf(PackageFiles.ContentStamp))
            loader._queue.RunOrQueue(() => loader.OpenSplit(path, body, syncIO, createImmediate, callback));
        else
            loader.LoadFromPackage(path, syncIO, createImmediate, callback, maySplit: true);
    }

    /// <summary>Reads and creates a bundle inside this call, without a look at the split cache.</summary>
    public static void LoadBundleSync(string path, BundleLoadedCallback? callback)
    {
        if (OpenBundleFile(path) is not { } stream)
        {
            callback?.Invoke(null, null, false);
            return;
        }
        BundleHeaderReader header;
        try
        {
            header = ReadHeader(stream);
        }
        catch (IOException error)
        {
            stream.Dispose();
            Log.Warning($"the bundle {path} is damaged: {error.Message}");
            callback?.Invoke(null, null, false);
            return;
        }
        CreateFromStreamNow(stream, header, callback, path);
    }

    /// <summary>Opens a bundle of the split cache.</summary>
    public static void LoadResPackFromSepFile(string bodyFile, string headerFile, BundleLoadedCallback? callback)
    {
        BundleHeaderReader header;
        try
        {
            using FileStream stream = File.OpenRead(headerFile);
            header = ReadHeader(stream);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"LoadResPackFromSepFile failed to read header from {headerFile}: {error.Message}");
            callback?.Invoke(null, null, false);
            return;
        }
        callback?.Invoke(ResPack.CreateFromFile(bodyFile), header, true);
    }

    /// <summary>Opens a bundle's copy, or the original when the copy is damaged.</summary>
    private void OpenSplit(string path, string body, bool syncIO, bool createImmediate, BundleLoadedCallback? callback)
    {
        LoadResPackFromSepFile(body, body + HeaderExtension, (bundle, header, fromFile) =>
        {
            if (bundle is not null)
            {
                callback?.Invoke(bundle, header, fromFile);
                return;
            }
            DeleteSplitFile(body);
            LoadFromPackage(path, syncIO, createImmediate, callback, maySplit: false);
        });
    }

    private void LoadFromPackage(string path, bool syncIO, bool createImmediate, BundleLoadedCallback? callback, bool maySplit)
    {
        ulong content = PackageFiles.ContentStamp;
        string? body = maySplit ? FindSplit(path) : null;
        if (syncIO)
            Create(OpenBundleFile(path), _queue.RunOrQueue);
        else
            FileLoader.AsyncLoadFile(path, stream => Create(stream, _queue.AddAction));

        // On the thread that read the file; "run" hands over to the main thread.
        void Create(NativeBufferStream? stream, Action<Action> run)
        {
            if (stream is null)
            {
                _queue.AddAction(ReportFailure);
                return;
            }
            bool isSplit = false;
            BundleHeaderReader header;
            try
            {
                if (body is not null)
                    (isSplit, header) = SplitToCache(stream, body, body + HeaderExtension);
                else
                    header = ReadHeader(stream);
                if (isSplit && (content != PackageFiles.ContentStamp || !IsCacheOf(content))) // the packages changed meanwhile, so the copy is outdated
                {
                    DeleteSplitFile(body!);
                    isSplit = false;
                    header = ReadHeader(stream);
                }
            }
            catch (Exception error) // whatever is wrong with the file, the caller waits for an answer
            {
                stream.Dispose();
                Log.Warning($"the bundle {path} is damaged: {error.Message}");
                _queue.AddAction(ReportFailure);
                return;
            }
            if (isSplit)
            {
                stream.Dispose();
                run(() => OpenSplit(path, body!, syncIO, createImmediate, callback));
            }
            else if (!createImmediate && stream.Length >= _createImmediateThreshold)
            {
                _queue.AddCoroutine(CreateFromStreamAsync(stream, header, callback));
            }
            else
            {
                run(() => CreateFromStreamNow(stream, header, callback, path));
            }
        }

        void ReportFailure() => callback?.Invoke(null, null, false);
    }

    /// <summary>Reads a bundle's header and leaves the stream behind it.</summary>
    /// <exception cref="IOException">The header is damaged.</exception>
    private static BundleHeaderReader ReadHeader(Stream stream)
    {
        BundleHeaderReader header = new();
        stream.Position = 0;
        header.Load(stream);
        return header;
    }

    private static NativeBufferStream? OpenBundleFile(string path)
    {
        NativeBufferStream? stream = FileLoader.LoadFile(path);
        if (stream is null)
            Log.Warning($"Failed to LoadFile: {path}");
        return stream;
    }

    private static void CreateFromStreamNow(Stream stream, BundleHeaderReader header, BundleLoadedCallback? callback, string path)
    {
        ResourceCache cache = ResourceCache.Instance;
        cache.BeginCreateFromMemoryTiming();
        ResPack? bundle = ResPack.CreateFromMemoryImmediate(stream);
        if (bundle is null)
            Log.Warning($"ResPack.CreateFromMemoryImmediate return null: {path}");
        cache.EndCreateFromMemoryTiming(path);
        callback?.Invoke(bundle, header, false);
    }

    private static IEnumerator CreateFromStreamAsync(Stream stream, BundleHeaderReader header, BundleLoadedCallback? callback)
    {
        ResPackRequest request = ResPack.CreateFromStream(stream);
        while (!request.IsDone)
            yield return null;
        callback?.Invoke(request.Pack, request.Pack is null ? null : header, false);
    }
}
