using Client.Core;
using Client.Lua;

namespace Bindings.Wrappers;

internal static partial class ByteArrayWrap
{
    /// <summary>A table with a number for each byte.</summary>
    public static int get_bytes(nint L)
    {
        byte[] bytes = Receiver(L).Bytes;
        LuaNativeApi.lua_createtable(L, bytes.Length, 0);
        for (int i = 0; i < bytes.Length; i++)
        {
            LuaNativeApi.lua_pushinteger(L, bytes[i]);
            LuaNativeApi.lua_rawseti(L, -2, i + 1);
        }
        return 1;
    }

    /// <summary>The bytes as they are.</summary>
    public static int get_string(nint L) => LuaResult.Give(L, Receiver(L).Bytes);

    private static ByteArray Receiver(nint L) => LuaArgument.Object<ByteArray>(L, 1);
}
