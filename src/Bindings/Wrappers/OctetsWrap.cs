using Client.Lua;
using Client.Net.Buffers;

namespace Bindings.Wrappers;

/// <summary>Byte buffers for scripts. Bytes come as texts or as byte arrays.</summary>
internal static partial class OctetsWrap
{
    /// <summary>Makes a buffer of the text on top of the stack.</summary>
    public static int fromString(nint L) => Push(L, new Octets(Bytes(L, -1)));

    public static int replace(nint L) => Push(L, Receiver(L).replace(Bytes(L, 2)));

    public static int replaceByPos(nint L)
        => Push(L, Receiver(L).replace(Bytes(L, 2), LuaNativeApi.lua_tointeger(L, 3), LuaNativeApi.lua_tointeger(L, 4)));

    private static int Push(nint L, Octets octets) => LuaHelper.PushObject(L, octets);

    private static Octets Receiver(nint L) => LuaArgument.Object<Octets>(L, 1);

    private static byte[] Bytes(nint L, int index) => LuaArgument.Bytes(L, index) ?? throw new LuaException("bytes expected");
}
