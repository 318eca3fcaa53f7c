using System.Text;
using Client.Core.Files;

namespace Client.Lua;

/// <summary>Loading scripts.</summary>
public static partial class LuaHelper
{
    private const int UnreadableFile = 3;

    /// <summary>Names the folder below which modules are looked up.</summary>
    public static void SetLuaRoot(string folder) => LuaStateHolder.state!.ScriptFolder = folder;

    /// <summary>Compiles a text; the status isn't 0 when it fails, with the message on top.</summary>
    public static int LoadString(nint L, string chunk, string chunkName)
        => LuaNativeApi.luaL_loadbuffer(L, Encoding.UTF8.GetBytes(chunk), chunkName);

    /// <summary>Compiles the file whose path lies on top of the stack, and leaves the chunk or a message there.</summary>
    public static int LoadFileFromAssets(nint L, out string path)
    {
        path = LuaNativeApi.ToString(L, -1) ?? "";
        if (TryLoad(L, path, path, out int status))
            return status;
        LuaNativeApi.PushString(L, "loadfileFromAssetsPath failed to read file with path: " + path);
        return UnreadableFile;
    }

    /// <summary>Finds the script of a module: "ui.login.main" is ui/login/main.lua below the root.</summary>
    public static int ModuleLoader(nint L)
    {
        string relative = (LuaNativeApi.ToString(L, 1) ?? "").Replace('.', '/') + ".lua";
        string full = Path.Combine(LuaStateHolder.state!.ScriptFolder, relative);
        if (!TryLoad(L, full, relative, out _))
            LuaNativeApi.PushString(L, "loader failed to read file with path: " + full);
        return 1;
    }

    /// <summary>Compiles a file from where it was read to; false when there is none.</summary>
    private static unsafe bool TryLoad(nint L, string path, string name, out int status)
    {
        nint address = 0;
        try
        {
            bool isRead = NativeFileReader.ReadFileBuffer(path, out address, out int length);
            status = isRead ? LuaNativeApi.luaL_loadbuffer(L, new ReadOnlySpan<byte>((void*)address, length), "@" + name) : 0;
            return isRead;
        }
        finally
        {
            NativeFileReader.ReleaseFileBuffer(address);
        }
    }
}
