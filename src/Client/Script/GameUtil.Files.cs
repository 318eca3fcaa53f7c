using Client.Core;
using Client.Core.Files;
using Client.Lua;
using Client.Settings;
using Engine;
using Engine.Web;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Files and folders.</summary>
public static partial class GameUtil
{
    /// <summary>A resource file's bytes as a text; nil when it can't be read.</summary>
    public static int ReadFileAllContent(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "ReadFileAllContent: #1 param must be string");
        return Give(L, NativeFileReader.TryReadAllBytes(LuaArgument.Text(L, 1)));
    }

    public static int IsFileExist(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "IsFileExist: first param1 must be string");
        LuaNativeApi.lua_pushboolean(L, NativeFileReader.IsFileExist(LuaArgument.Text(L, 1)));
        return 1;
    }

    /// <summary>Deletes a file of the device; a missing one is no error.</summary>
    public static int DeleteFile(nint L)
    {
        File.Delete(LuaArgument.Text(L, 1));
        return 0;
    }

    /// <summary>Makes the folder of a file that the script is about to write.</summary>
    public static int CreateDirectoryForFile(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "CreateDirectoryForFile: param 1 must be string");
        try
        {
            if (Path.GetDirectoryName(LuaArgument.Text(L, 1)) is { Length: > 0 } folder)
                Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The script notices when it can't write its file.
        }
        return 0;
    }

    /// <summary>Whether a developer has put files in the place of packed ones.</summary>
    public static int HasDebugPath(nint L)
    {
        LuaNativeApi.lua_pushboolean(
            L, Directory.Exists(NativeFileReader.GetPckPath()) || Directory.Exists(StreamingAssetHelper.GetDebugBaseDir()));
        return 1;
    }

    public static int GetAssetsPath(nint L) => Give(L, ClientHost.Instance.AssetsPath);

    public static int gifConvertPng(nint L) => Give(L, NativeFileReader.gifConvertPng(LuaArgument.Text(L, 1)));

    /// <summary>Reads a local file beside the running game; the function gets success, address and a byte array or nil.</summary>
    public static int LoadTexture(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "LoadTexture: #1 param must be string");
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 2), "LoadTexture: #2 param must be function");
        string url = "file://" + LuaArgument.Text(L, 1);
        return Send(L, 2, () => WebRequest.Get(url), request =>
        {
            if (request.HasFailed)
                Log.Info($"download error:{request.IsDone}  {request.Error}");
            return [!request.HasFailed, url, ScriptValue.Of(request.HasFailed ? null : new ByteArray(request.Bytes))];
        });
    }
}
