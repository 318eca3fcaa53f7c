using Client.Core.Files;
using Client.Settings;
using Engine.Assets;

namespace Client.Res.Files;

/// <summary>Writes every file that is read to a log, once and in the order of first reads; off unless a switch says otherwise.</summary>
public sealed class ResRecordLog : WorldSystem<ResRecordLog>, IResRecordTools
{
    private readonly HashSet<string> _recordedPaths = []; // also the lock: files are read on several threads
    private readonly string _logPath;

    public ResRecordLog()
    {
        string folder = ClientHost.Instance.Exists() ? ClientHost.Instance.AssetsPath ?? "" : AppPaths.PersistentData;
        _logPath = Path.Combine(folder, "logs", $"reslog_{DateTime.Now:yyyMMddHHmmss}.txt");
        if (IsWanted)
            NativeFileReader.SetResRecordTools(this);
    }

    private static bool IsWanted => ClientHost.Instance.Exists() && ClientHost.Instance.WriteResLogFile;

    /// <summary>Makes sure that the log exists, since its name has the time of the start.</summary>
    public static void Touch() => _ = Instance;

    public override void ShutDown() => NativeFileReader.SetResRecordTools(null);

    public void AddFile(string path)
    {
        if (!IsWanted)
            return;
        lock (_recordedPaths)
        {
            if (!_recordedPaths.Add(path))
                return;
            try
            {
                File.AppendAllText(_logPath, path + "\n");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // A diagnostic log must not cost the file that is being read.
            }
        }
    }
}
