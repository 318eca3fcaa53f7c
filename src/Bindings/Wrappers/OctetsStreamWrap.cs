using Client.Lua;
using Client.Net.Buffers;

namespace Bindings.Wrappers;

internal static partial class OctetsStreamWrap
{
    /// <summary>Makes a stream that holds a copy of a buffer.</summary>
    public static int OctetsStream2(nint L)
        => LuaHelper.PushObject(L, new OctetsStream(LuaArgument.Object<Octets>(L, 1)));

    public static int push_bytes(nint L)
    {
        OctetsStream stream = LuaArgument.Object<OctetsStream>(L, 1);
        byte[] bytes = LuaArgument.Bytes(L, 2) ?? throw new LuaException("bytes expected");
        return LuaHelper.PushObject(L, stream.push_bytes(bytes, LuaArgument.IsAbsent(L, 3) ? bytes.Length : LuaNativeApi.lua_tointeger(L, 3)));
    }
}
