using System.Reflection;
using Client.Lua;

namespace Client.Script;

/// <summary>The script table "GameUtil": the client's services, as functions for scripts.</summary>
/// <remarks>
/// A function is a public static method with the name that scripts use, in a part of this class named after its topic. It
/// reads its arguments from the Lua stack, pushes its results and returns their count. What it throws reaches the script
/// as a Lua error.
/// </remarks>
public static partial class GameUtil
{
    private static LuaRegEntry[]? _entries;

    /// <summary>Fills the scripts' global table. Harmless when repeated.</summary>
    public static void Register(nint L)
    {
        _entries ??= FindFunctions();
        LuaRegEntry.RegisterLibrary(L, nameof(GameUtil), _entries);
    }

    /// <summary>Whether two values are the same object; numbers, texts and booleans never are.</summary>
    public static int Equals(nint L)
    {
        object? right = LuaObjectTranslator.GetObject(L, -1);
        object? left = LuaObjectTranslator.GetObject(L, -2);
        LuaNativeApi.lua_pushboolean(L, ReferenceEquals(left, right));
        return 1;
    }

    /// <summary>Scripts of an older debugging aid still call this; it does nothing.</summary>
    public static int PauseTrigger(nint L) => 0;

    private static LuaRegEntry[] FindFunctions()
        => [.. typeof(GameUtil)
            .GetMethods(BindingFlags.Public | BindingFlags.Static)
            .Where(method => method.ReturnType == typeof(int) && method.GetParameters() is [var argument] && argument.ParameterType == typeof(nint))
            .Select(method => new LuaRegEntry(method.Name, method.CreateDelegate<LuaCFunction>()))];
}
