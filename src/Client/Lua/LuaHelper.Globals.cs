using System.Text;
using Client.Settings;

namespace Client.Lua;

/// <summary>The global functions that replace or complete Lua's own.</summary>
public static partial class LuaHelper
{
    public static int StockPrint(nint L)
    {
        if (IsPrintOn)
            Log.Info(CollectLine(L, "print"));
        return 0;
    }

    public static int StockWarn(nint L)
    {
        if (IsPrintOn)
            Log.Warning(CollectLine(L, "warn"));
        return 0;
    }

    /// <summary>Writes a warning whatever the switches say.</summary>
    public static int StockLogWarn(nint L)
    {
        StringBuilder line = new("LUA: ");
        AppendArguments(L, "warn", line);
        Log.Warning(line.ToString());
        return 0;
    }

    /// <summary>Adds no traceback to the error value, unlike the system's own calls.</summary>
    public static int StockPCall(nint L)
    {
        int arguments = LuaNativeApi.lua_gettop(L) - 1;
        if (arguments < 0)
            throw new LuaException("bad argument #1 to 'pcall' (value expected)");
        int status = LuaNativeApi.lua_pcall(L, arguments, -1, 0);
        LuaNativeApi.lua_pushboolean(L, status == 0);
        LuaNativeApi.lua_insert(L, 1);
        return LuaNativeApi.lua_gettop(L);
    }

    public static int StockLoadFile(nint L)
    {
        LuaNativeApi.lua_settop(L, 1);
        if (LoadFileFromAssets(L, out _) == 0)
            return 1;
        LuaNativeApi.lua_pushnil(L);
        LuaNativeApi.lua_insert(L, -2);
        return 2;
    }

    public static int StockDoFile(nint L)
    {
        int arguments = LuaNativeApi.lua_gettop(L) - 1;
        if (arguments < 0)
            throw new LuaException("1 param expected, got 0");
        LuaNativeApi.lua_pushvalue(L, 1);
        if (LoadFileFromAssets(L, out _) != 0)
            LuaNativeApi.lua_error(L);
        LuaNativeApi.lua_replace(L, 1); // the chunk takes its path's place below the arguments
        LuaNativeApi.lua_settop(L, 1 + arguments);
        LuaNativeApi.lua_call(L, arguments, -1);
        return LuaNativeApi.lua_gettop(L);
    }

    public static int LogWarning(nint L) => Say(L, Engine.LogKind.Warning, "LuaWarning:");

    public static int LogError(nint L) => Say(L, Engine.LogKind.Error, "LuaError:");

    public static int LogInfo(nint L) => Say(L, Engine.LogKind.Log, "[info] ");

    /// <summary>The number of objects that scripts hold.</summary>
    public static int GetObjectCount(nint L)
    {
        LuaNativeApi.lua_pushinteger(L, objectTable.Count);
        return 1;
    }

    private static int Say(nint L, Engine.LogKind kind, string mark)
    {
        if (LuaNativeApi.ToString(L, 1) is { } text)
            Log.Write(kind, mark + text);
        return 0;
    }

    private static bool IsPrintOn => ClientHost.Instance is not { EnableLuaPrint: false };

    private static string CollectLine(nint L, string caller)
    {
        StringBuilder line = new(); // not shared: a value's own "tostring" may print too
        if (ClientHost.Instance is { LogLuaSrcInfo: true })
            AppendSource(L, line);
        else
            line.Append("LUA:");
        AppendArguments(L, caller, line);
        return line.ToString();
    }

    /// <summary>Names the file and line that called the running function.</summary>
    private static void AppendSource(nint L, StringBuilder line)
    {
        int top = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.GetGlobal(L, "debug");
        LuaNativeApi.lua_getfield(L, -1, "getinfo");
        LuaNativeApi.lua_pushinteger(L, 2);
        LuaNativeApi.PushString(L, "lS");
        LuaNativeApi.lua_call(L, 2, 1);
        LuaNativeApi.lua_getfield(L, -1, "currentline");
        int number = LuaNativeApi.lua_tointeger(L, -1);
        LuaNativeApi.Pop(L, 1);
        LuaNativeApi.lua_getfield(L, -1, "short_src");
        string? source = LuaNativeApi.ToString(L, -1);
        LuaNativeApi.lua_settop(L, top);
        line.Append("LUA:[").Append(source).Append("##@Line:").Append(number).Append("]:");
    }

    /// <summary>Adds all arguments of the running function as its "tostring" writes them, with tabs between.</summary>
    public static void AppendArguments(nint L, string caller, StringBuilder line)
    {
        int count = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.GetGlobal(L, "tostring");
        for (int i = 1; i <= count; i++)
        {
            LuaNativeApi.lua_pushvalue(L, -1);
            LuaNativeApi.lua_pushvalue(L, i);
            LuaNativeApi.lua_call(L, 1, 1);
            if (LuaNativeApi.ToString(L, -1) is { } text)
                line.Append(text);
            else
                Log.Error($"lua {caller} return null....  *******************************");
            if (i < count)
                line.Append('\t');
            LuaNativeApi.Pop(L, 1);
        }
        LuaNativeApi.Pop(L, 1);
    }
}
