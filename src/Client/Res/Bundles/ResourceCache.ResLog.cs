using System.Text;

namespace Client.Res.Bundles;

/// <summary>The log of loading steps and their times, for tuning; off at the start.</summary>
public sealed partial class ResourceCache
{
    private static readonly StringBuilder ResLog = new();
    private static bool _resLogEnabled;
    private static bool _resLogEcho;
    private static float _createFromMemoryStart;

    // Seconds.
    private static float _totalLoadTime;
    private static float _totalAsyncLoadTime;
    private static float _totalCreateFromMemoryTime;

    /// <summary>Switches the log; switching it on starts it anew.</summary>
    /// <param name="enable">On or off.</param>
    /// <param name="echo">Writes its lines to the engine log too.</param>
    public static void EnableResLog(bool enable, bool echo)
    {
        _resLogEcho = echo;
        if (enable == _resLogEnabled)
            return;
        _resLogEnabled = enable;
        if (enable)
        {
            ResLog.Clear().Append("===========Reslog==========\n");
            _totalLoadTime = _totalAsyncLoadTime = _totalCreateFromMemoryTime = 0f;
            return;
        }
        ResLog.Append($"total load time: {_totalLoadTime * 1000f} ms\n");
        ResLog.Append($"total async load time: {_totalAsyncLoadTime * 1000f} ms\n");
        ResLog.Append($"total CreateFromMemoryImmediate time: {_totalCreateFromMemoryTime * 1000f} ms\n");
    }

    public static string GetResLog() => ResLog.ToString();

    internal static void BeginCreateFromMemoryTiming() => _createFromMemoryStart = Clock.RealTime;

    internal static void EndCreateFromMemoryTiming(string path)
    {
        float elapsed = Clock.RealTime - _createFromMemoryStart;
        if (_resLogEnabled)
            _totalCreateFromMemoryTime += elapsed;
        LogLoading($"CreateFromMemoryImmediate: {path} @ {elapsed * 1000f} ms");
    }

    private static void LogSyncLoad(string path, float elapsed)
    {
        if (_resLogEnabled)
            _totalLoadTime += elapsed;
        LogLoading($"LoadRes: {path} @ {elapsed * 1000f} ms");
    }

    private static void LogLoading(ResLogText text)
    {
        if (!_resLogEnabled)
            return;
        string line = $"F{Clock.FrameCount}: {text.Take()}";
        ResLog.Append(line).Append('\n');
        if (_resLogEcho)
            Log.Info(line);
    }
}
