using System.Collections;
using Client.Lua;
using Client.Settings;
using Engine;
using Engine.Assets;
using Engine.Web;

namespace Client.Update.Downloads;

/// <summary>Brings single files, such as videos, for scripts that miss them. They look after one file at a time.</summary>
public static class DownLoadVideos
{
    private const float ProgressStep = 1f; // seconds
    private const int LargestFile = 1 << 30; // bytes; a film is larger than other answers, and may take its time

    private static LuaFunctionRef? _exists, _missing, _failed, _progress;
    private static string _url = "", _path = "";
    private static Routine? _download;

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

    public static void DownLoadVideo() => _download = ClientHost.Instance.StartRoutine(Download(_url, _path));

    /// <summary>Gives up the download that began last; nobody hears of it any more.</summary>
    public static void StopLoadVideo() => _download?.Stop();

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
    private static IEnumerator Download(string url, string path)
    {
        using WebRequest? request = Request(url);
        while (request is { IsDone: false })
        {
            if (path == _path)
                _progress?.Call((int)(request.Progress * 100.0) % 100);
            yield return Wait.Seconds(ProgressStep);
        }
        bool isSaved = request is { HasFailed: false, Bytes.Length: > 0 } && _path.Length > 0 && Save(path, request.Bytes);
        if (path != _path)
            yield break;
        if (isSaved)
            CheckFile();
        else
            CallOnce(ref _failed);
    }

    private static WebRequest? Request(string url)
    {
        try
        {
            return WebRequest.Get(url, Timeout.InfiniteTimeSpan, LargestFile);
        }
        catch (ArgumentException error)
        {
            Log.Warning(error.Message);
            return null;
        }
    }

    private static bool Save(string path, byte[] content)
    {
        try
        {
            SafeFile.Write(path, content);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be written: {error.Message}");
            return false;
        }
    }

    /// <summary>The slot is free by then, so the call may fill it anew.</summary>
    private static void CallOnce(ref LuaFunctionRef? slot)
    {
        LuaFunctionRef? function = slot;
        slot = null;
        function?.CallOnce();
    }
}
