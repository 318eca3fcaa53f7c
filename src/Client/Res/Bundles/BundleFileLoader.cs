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
public static partial class BundleFileLoader
{
    private static readonly TaskQueue Queue = new("ResourceLoader");

    private static volatile int _createImmediateThreshold;

    /// <summary>Sets the file length in bytes from which bundles are created beside the running game.</summary>
    public static void SetCreateImmediateThreshold(int bytes) => _createImmediateThreshold = bytes;

    public static int GetCreateImmediateThreshold() => _createImmediateThreshold;

    /// <summary>Sets how many seconds of a frame loading may take; 0: no limit.</summary>
    public static void SetLoadTimeLimit(float seconds) => Queue.SetActionTimeLimit(seconds);

    public static float GetLoadTimeLimit() => Queue.GetActionTimeLimit();

    /// <summary>Sets how many loading steps a frame may take; 0: no limit.</summary>
    public static void SetLoadCountLimit(int count) => Queue.SetActionCountLimit(count);

    /// <summary>The queue of all main-thread work that belongs to loading.</summary>
    public static TaskQueue GetTaskQueue()
    {
        Queue.EnsureRunner();
        return Queue;
    }

    /// <summary>Loads a bundle. The callback may run inside this call.</summary>
    /// <param name="path">The bundle's resource path.</param>
    /// <param name="syncIO">Reads the file inside this call.</param>
    /// <param name="createImmediate">Creates also a big bundle in one go.</param>
    /// <param name="callback">Gets the result, exactly once.</param>
    public static void LoadBundleAsync(string path, bool syncIO, bool createImmediate, BundleLoadedCallback? callback)
    {
        TaskQueue queue = GetTaskQueue();
        DropOutdatedSplits();
        string body = CachePathOf(path);
        if (!IsInCacheDir(body) || !File.Exists(body) || !File.Exists(body + HeaderExtension))
        {
            LoadFromPackage(path, syncIO, createImmediate, callback, maySplit: true);
            return;
        }
        queue.RunOrQueue(() => OpenSplit(path, syncIO, createImmediate, callback));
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
    private static void OpenSplit(string path, bool syncIO, bool createImmediate, BundleLoadedCallback? callback)
    {
        string body = CachePathOf(path);
        LoadResPackFromSepFile(body, body + HeaderExtension, (bundle, header, fromFile) =>
        {
            if (bundle is not null)
            {
                callback?.Invoke(bundle, header, fromFile);
                return;
            }
            DeleteSplit(path);
            LoadFromPackage(path, syncIO, createImmediate, callback, maySplit: false);
        });
    }

    private static void LoadFromPackage(string path, bool syncIO, bool createImmediate, BundleLoadedCallback? callback, bool maySplit)
    {
        ulong content = PackageFiles.ContentStamp;
        string body = CachePathOf(path);
        if (syncIO)
            Create(OpenBundleFile(path), Queue.RunOrQueue);
        else
            FileLoader.AsyncLoadFile(path, stream => Create(stream, Queue.AddAction));

        // On the thread that read the file; "run" hands over to the main thread.
        void Create(NativeBufferStream? stream, Action<Action> run)
        {
            if (stream is null)
            {
                Queue.AddAction(ReportFailure);
                return;
            }
            bool isSplit = false;
            BundleHeaderReader header;
            try
            {
                if (maySplit && IsInCacheDir(body))
                    (isSplit, header) = SplitToCache(stream, body, body + HeaderExtension);
                else
                    header = ReadHeader(stream);
                if (isSplit && content != PackageFiles.ContentStamp) // the packages changed meanwhile, so the copy is outdated
                {
                    DeleteSplit(path);
                    isSplit = false;
                    header = ReadHeader(stream);
                }
            }
            catch (Exception error) // whatever is wrong with the file, the caller waits for an answer
            {
                stream.Dispose();
                Log.Warning($"the bundle {path} is damaged: {error.Message}");
                Queue.AddAction(ReportFailure);
                return;
            }
            if (isSplit)
            {
                stream.Dispose();
                run(() => OpenSplit(path, syncIO, createImmediate, callback));
            }
            else if (!createImmediate && stream.Length >= _createImmediateThreshold)
            {
                Queue.AddCoroutine(CreateFromStreamAsync(stream, header, callback));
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
        ResourceCache.BeginCreateFromMemoryTiming();
        ResPack? bundle = ResPack.CreateFromMemoryImmediate(stream);
        if (bundle is null)
            Log.Warning($"ResPack.CreateFromMemoryImmediate return null: {path}");
        ResourceCache.EndCreateFromMemoryTiming(path);
        callback?.Invoke(bundle, header, false);
    }

    private static IEnumerator CreateFromStreamAsync(Stream stream, BundleHeaderReader header, BundleLoadedCallback? callback)
    {
        ResPackRequest request = ResPack.CreateFromStream(stream);
        while (!request.IsDone)
            yield return null;
        Queue.RunOrQueue(() => callback?.Invoke(request.Pack, request.Pack is null ? null : header, false));
    }
}
