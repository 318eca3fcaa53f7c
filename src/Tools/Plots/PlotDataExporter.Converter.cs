using System.Text;
using System.Text.Json;
using Client.Lua;
using Engine;
using Engine.Assets;

namespace Tools.Plots;

/// <remarks>The converter: a script of the project that knows how the game's configuration files look.</remarks>
public sealed partial class PlotDataExporter
{
    private const string ConverterScript = "/Tools/PlotEditor/Script/Lua/plotDataConvert.lua";
    private const string ModulePathChunk = "package.path = package.path .. [[;./Assets/Tools/PlotEditor/Script/Lua/?.lua]]";

    /// <summary>Loads the converter into a new Lua state; a failure is logged.</summary>
    public static void SetupConverter(nint L)
    {
        LuaNativeApi.luaL_openlibs(L);
        LuaNativeApi.DoString(L, ModulePathChunk);
        if (LuaNativeApi.DoFile(L, AppPaths.Data + ConverterScript) != 0)
        {
            Log.Error(LuaNativeApi.ToString(L, -1) ?? "");
            return;
        }
        LuaNativeApi.PushCFunction(L, LuaPrint);
        LuaNativeApi.SetGlobal(L, "print");
    }

    /// <summary>What "print" does in the converter.</summary>
    public static int LuaPrint(nint L)
    {
        StringBuilder line = new("LUA:");
        LuaHelper.AppendArguments(L, "print", line);
        Log.Info(line.ToString());
        return 0;
    }

    /// <summary>Lets the converter read a file.</summary>
    /// <returns>The file as JSON; after a failure, which is logged, its message.</returns>
    public static string RunLuaConvert(string path, string function)
    {
        TryConvert(function, [path], out string text);
        Log.Info("读取的Json格式:" + text);
        return text;
    }

    /// <summary>Lets the converter write a file; false after a failure, which is logged.</summary>
    public static bool RunLuaExport(string json, string path, string function)
    {
        Log.Info("导出Json格式:" + json);
        return TryConvert(function, [json, path], out _);
    }

    /// <inheritdoc cref="RunLuaExport"/>
    public static bool ExportJson(object record, string path, string function) => RunLuaExport(RecordJson.Write(record), path, function);

    /// <summary>Reads a record; none when that fails, which is logged.</summary>
    public static T? LoadJson<T>(string path, string function) where T : class, new()
    {
        try
        {
            return RecordJson.Read<T>(RunLuaConvert(path, function));
        }
        catch (JsonException error)
        {
            Log.Error($"{path} holds no {typeof(T).Name}: {error.Message}");
            return null;
        }
    }

    /// <summary>Calls a function of the converter in a state of its own.</summary>
    private static bool TryConvert(string function, ReadOnlySpan<string> arguments, out string result)
    {
        nint L = LuaNativeApi.luaL_newstate();
        try
        {
            SetupConverter(L);
            LuaNativeApi.GetGlobal(L, function);
            foreach (string argument in arguments)
                LuaNativeApi.PushString(L, argument);
            bool succeeded = LuaNativeApi.lua_pcall(L, arguments.Length, 1, 0) == 0;
            result = LuaNativeApi.ToString(L, -1) ?? "";
            if (!succeeded)
                Log.Error(result);
            return succeeded;
        }
        finally
        {
            LuaNativeApi.lua_close(L);
        }
    }
}
