using System.Text;

namespace Client.Lua;

/// <summary>Loading scripts.</summary>
public static partial class LuaHelper
{
    private const int UnreadableFile = 3;

    private static string _luaRoot = "";

    /// <summary>Names the folder below which modules are looked up.</summary>
    public static void SetLuaRoot(string folder) => _luaRoot = folder;

    /// <summary>Compiles a text; the status isn't 0 when it fails, with the message on top.</summary>
    public static int LoadString(nint L, string chunk, string chunkName)
        => LuaNativeApi.luaL_loadbuffer(L, Encoding.UTF8.GetBytes(chunk), chunkName);

    /// <summary>Compiles the file whose path lies on top of the stack, and leaves the chunk or a message there.</summary>
    public static int LoadFileFromAssets(nint L, out string path)
    {
        path = LuaNativeApi.ToString(L, -1) ?? "";
        if (ReadScript(path) is { } chunk)
            return LuaNativeApi.luaL_loadbuffer(L, chunk, "@" + path);
        LuaNativeApi.PushString(L, "loadfileFromAssetsPath failed to read file with path: " + path);
        return UnreadableFile;
    }

    /// <summary>Finds the script of a module: "ui.login.main" is ui/login/main.lua below the root.</summary>
    public static int ModuleLoader(nint L)
    {
        string relative = (LuaNativeApi.ToString(L, 1) ?? "").Replace('.', '/') + ".lua";
        string full = Path.Combine(_luaRoot, relative);
        if (ReadScript(full) is { } chunk)
            LuaNativeApi.luaL_loadbuffer(L, chunk, "@" + relative);
        else
            LuaNativeApi.PushString(L, "loader failed to read file with path: " + full);
        return 1;
    }

    private static byte[]? ReadScript(string path) => File.Exists(path) ? File.ReadAllBytes(path) : null;
}
