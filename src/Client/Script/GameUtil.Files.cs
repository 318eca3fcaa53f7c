using Client.Core;
using Client.Core.Files;
using Client.Lua;
using Client.Settings;
using Engine.Web;

namespace Client.Script;

/// <summary>Files and folders.</summary>
public static partial class GameUtil
{
    /// <summary>A resource file's bytes as a text; nil when it can't be read.</summary>
    [ScriptFunction]
    public static byte[]? ReadFileAllContent([ArgumentError("ReadFileAllContent: #1 param must be string")] string path)
        => NativeFileReader.TryReadAllBytes(path);

    [ScriptFunction]
    public static bool IsFileExist([ArgumentError("IsFileExist: first param1 must be string")] string path) => NativeFileReader.IsFileExist(path);

    /// <summary>Deletes a file of the device; a missing one is no error.</summary>
    [ScriptFunction]
    public static void DeleteFile(string path) => File.Delete(path);

    /// <summary>Makes the folder of a file that the script is about to write.</summary>
    [ScriptFunction]
    public static void CreateDirectoryForFile(string path)
    {
        try
        {
            if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
                Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The script notices when it can't write its file.
        }
    }

    /// <summary>Whether a developer has put files in the place of packed ones.</summary>
    [ScriptFunction]
    public static bool HasDebugPath() => Directory.Exists(NativeFileReader.GetPckPath()) || Directory.Exists(StreamingAssetHelper.GetDebugBaseDir());

    [ScriptFunction]
    public static string? GetAssetsPath() => ClientHost.Instance.AssetsPath;

    [ScriptFunction]
    public static int gifConvertPng(string path) => NativeFileReader.gifConvertPng(path);

    /// <summary>Reads a local file beside the running game; the function gets success, address and a byte array or nil.</summary>
    [ScriptFunction]
    public static bool LoadTexture(
        [ArgumentError("LoadTexture: #1 param must be string")] string path, [ArgumentError("LoadTexture: #2 param must be function")] LuaFunctionRef loaded)
    {
        string url = "file://" + path;
        return Send(loaded, () => WebRequest.Get(url), request =>
        {
            if (request.HasFailed)
                Log.Info($"download error:{request.IsDone}  {request.Error}");
            return [!request.HasFailed, url, ScriptValue.Of(request.HasFailed ? null : new ByteArray(request.Bytes))];
        });
    }
}
