using System.Collections;
using Client.Lua;
using Client.Settings;

namespace Client.Update.Downloads;

/// <summary>Brings single files, such as videos, for scripts that miss them. They look after one file at a time.</summary>
[ForScripts]
public static class DownLoadVideos
{
    private const float ProgressStep = 1f; // seconds
    private const int AnswerTimeout = 30_000; // milliseconds

    private static LuaFunctionRef? _exists, _missing, _failed, _progress;
    private static string _url = "", _path = "", _comingPath = "";
    private static DownloadFileSaver? _download;
    private static Routine? _watch;

    /// <summary>Sets who hears of the next file. All but the progress are told once.</summary>
    /// <param name="exists">The file is there.</param>
    /// <param name="missing">It isn't; this is the moment for <see cref="DownLoadVideo"/>.</param>
    /// <param name="failed">It can't be had.</param>
    /// <param name="progress">Gets whole percents.</param>
    public static void RegisterCall(LuaFunctionRef? exists, LuaFunctionRef? missing, LuaFunctionRef? failed, LuaFunctionRef? progress)
    {
        foreach (LuaFunctionRef? old in (ReadOnlySpan<LuaFunctionRef?>)[_exists, _missing, _failed, _progress])
            old?.Release();
        (_exists, _missing, _failed, _progress) = (exists, missing, failed, progress);
    }

    /// <summary>Turns to a file, and tells whether it is there.</summary>
    public static void StartCheckFile(string url, string path)
    {
        if (string.IsNullOrEmpty(url) || string.IsNullOrEmpty(path))
        {
            Log.Warning($"路径空了  url:{url}   path:{path}");
            return;
        }
        (_url, _path) = (url, path);
        CheckFile();
    }

    /// <summary>Fetches the file, unless it is on its way already.</summary>
    public static void DownLoadVideo()
    {
        if (_watch is { IsDone: false } && _comingPath == _path)
            return;
        (_download, _comingPath) = (new() { Timeout = AnswerTimeout }, _path);
        _watch = ClientHost.Instance.StartRoutine(Download(_download, _url, _path));
    }

    /// <summary>Gives up the download that began last; nobody hears of it any more. The next one goes on from there.</summary>
    public static void StopLoadVideo()
    {
        _watch?.Stop();
        _download?.Cancel();
    }

    /// <summary>Forgets the file and who wanted to hear of it.</summary>
    public static void ClearUp()
    {
        RegisterCall(null, null, null, null);
        _url = _path = "";
    }

    private static void CheckFile()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(_path))!);
        if (File.Exists(_path))
            CallOnce(ref _exists);
        else
            CallOnce(ref _missing);
    }

    /// <remarks>Scripts may have turned to another file meanwhile: then this one still gets its place, and nobody is told.</remarks>
    private static IEnumerator Download(DownloadFileSaver saver, string url, string path)
    {
        int percent = 0;
        saver.Progress += (_, progress) => percent = progress.Percent;
        Task<bool> download = Task.Run(() => saver.Save(url, path) && HasContent(path));
        while (!download.IsCompleted)
        {
            if (path == _path)
                _progress?.Call(percent % 100);
            yield return Wait.Seconds(ProgressStep);
        }
        if (_comingPath == path)
            _comingPath = ""; // whoever hears of a failure may try again
        if (download.Exception?.InnerException is { } error)
            Log.Warning($"{url} can't be downloaded to {path}: {error.Message}");
        if (path != _path)
            yield break;
        if (download is { IsCompletedSuccessfully: true, Result: true })
            CheckFile();
        else
            CallOnce(ref _failed);
    }

    /// <summary>An answer without any is none, and its file goes.</summary>
    private static bool HasContent(string path)
    {
        if (new FileInfo(path).Length > 0)
            return true;
        File.Delete(path);
        return false;
    }

    /// <summary>The slot is free by then, so the call may fill it anew.</summary>
    private static void CallOnce(ref LuaFunctionRef? slot)
    {
        LuaFunctionRef? function = slot;
        slot = null;
        function?.CallOnce();
    }
}
