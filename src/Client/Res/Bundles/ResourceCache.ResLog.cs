/*
 * Collects loading steps as lines of text and sums three kinds of load time, kept in seconds and
 * reported in milliseconds. SwitchLog clears text and sums when the log goes on and appends the
 * sums when it goes off; in between, LogLoading adds the lines. The text stays readable through
 * GetResLog until the log is switched on again.
 */
using System.Runtime.CompilerServices;
using System.Text;

namespace Client.Res.Bundles;

/// <summary>The log of loading steps and their times, for tuning; off at the start.</summary>
public sealed partial class ResourceCache
{
    private readonly StringBuilder _resLog = new();
    private bool _resLogEnabled;
    private bool _resLogEcho;
    /// <summary>
    /// Shared by all timings: a second Begin before the matching End replaces the first start, so
    /// pairs must not overlap.
    /// </summary>
    private float _createFromMemoryStart;

    // Seconds.
    private float _totalLoadTime;
    /// <summary>
    /// Grows also while the log is off, unlike the other sums; SwitchLog's reset keeps that out of
    /// the report. Loads side by side each add their full time, so two of 1 s make 2 s.
    /// </summary>
    private float _totalAsyncLoadTime;
    private float _totalCreateFromMemoryTime;

    /// <summary>Switches the log; switching it on starts it anew.</summary>
    /// <param name="enable">On or off.</param>
    /// <param name="echo">Writes its lines to the engine log too.</param>
    public static void EnableResLog(bool enable, bool echo) => Instance.SwitchLog(enable, echo);

    public static string GetResLog() => Instance._resLog.ToString();

    internal void BeginCreateFromMemoryTiming() => _createFromMemoryStart = Clock.RealTime;

    internal void EndCreateFromMemoryTiming(string path)
    {
        float elapsed = Clock.RealTime - _createFromMemoryStart;
        if (_resLogEnabled)
            _totalCreateFromMemoryTime += elapsed;
        LogLoading($"CreateFromMemoryImmediate: {path} @ {elapsed * 1000f} ms");
    }

    private void SwitchLog(bool enable, bool echo)
    {
        _resLogEcho = echo;
        if (enable == _resLogEnabled)
            return;
        _resLogEnabled = enable;
        if (enable)
        {
            _resLog.Clear().Append("===========Reslog==========\n");
            _totalLoadTime = _totalAsyncLoadTime = _totalCreateFromMemoryTime = 0f;
            return;
        }
        // Appended directly, since LogLoading drops every line once the log is off.
        _resLog.Append($"total load time: {_totalLoadTime * 1000f} ms\n");
        _resLog.Append($"total async load time: {_totalAsyncLoadTime * 1000f} ms\n");
        _resLog.Append($"total CreateFromMemoryImmediate time: {_totalCreateFromMemoryTime * 1000f} ms\n");
    }

    private void LogSyncLoad(string path, float elapsed)
    {
        if (_resLogEnabled)
            _totalLoadTime += elapsed;
        LogLoading($"LoadRes: {path} @ {elapsed * 1000f} ms");
    }

    /// <summary>
    /// The empty argument name hands this cache to the constructor of ResLogText, which needs it to
    /// see whether the log is on.
    /// </summary>
    private void LogLoading([InterpolatedStringHandlerArgument("")] ResLogText text)
    {
        if (!_resLogEnabled)
            return;
        string line = $"F{Clock.FrameCount}: {text.Take()}";
        _resLog.Append(line).Append('\n');
        if (_resLogEcho)
            Log.Info(line);
    }
}
