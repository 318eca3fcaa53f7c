using Client.Lua;
using Engine;

namespace Bindings;

/// <summary>Tells what a script passes, so that wrappers can choose among methods of one name.</summary>
internal static class ArgumentKind
{
    public static bool IsText(nint L, int index) => LuaNativeApi.lua_type(L, index) == LuaTypes.String;

    public static bool IsWhole(nint L, int index)
        => LuaArgument.IsNumber(L, index) && LuaNativeApi.lua_tonumber(L, index) is var number && number == Math.Truncate(number);

    /// <summary>64-bit numbers come as numbers or as texts of 8 bytes.</summary>
    public static bool IsLong(nint L, int index) => IsWhole(L, index) || IsText(L, index) && LuaNativeApi.lua_objlen(L, index) == 8;

    public static bool IsBytes(nint L, int index) => IsText(L, index) || IsObject<Client.Core.ByteArray>(L, index);

    public static bool IsObject<T>(nint L, int index)
        => LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, index), out object? target) && target is T;

    public static bool IsEnumeration<T>(nint L, int index) where T : struct, Enum
        => IsWhole(L, index) && EnumerationValues.Of<T>().Contain(LuaNativeApi.lua_tointeger(L, index));

    /// <summary>Whether an argument is a table that is empty or begins with a value of a kind.</summary>
    public static bool IsList(nint L, int index, Func<nint, bool> isItem)
    {
        if (!LuaNativeApi.IsTable(L, index))
            return false;
        LuaNativeApi.lua_rawgeti(L, index, 1);
        bool isList = LuaNativeApi.IsNil(L, -1) ? !LuaTable.HasField(L, index < 0 ? index - 1 : index, "x") : isItem(L);
        LuaNativeApi.Pop(L, 1);
        return isList;
    }
}
