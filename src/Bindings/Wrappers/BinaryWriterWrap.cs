using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>Writes values with their low byte first into a file that the client has opened.</summary>
internal static partial class BinaryWriterWrap
{
    public static int WriteByte(nint L)
    {
        Receiver(L).Write((byte)LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    public static int WriteInt32(nint L)
    {
        Receiver(L).Write(LuaNativeApi.lua_tointeger(L, 2));
        return 0;
    }

    public static int WriteSingle(nint L)
    {
        Receiver(L).Write(LuaNativeApi.ToFloat(L, 2));
        return 0;
    }

    /// <summary>Takes a text of 8 bytes.</summary>
    public static int WriteUInt64(nint L)
    {
        Receiver(L).Write(LuaArgument.Long(L, 2));
        return 0;
    }

    private static BinaryWriter Receiver(nint L) => LuaArgument.Object<BinaryWriter>(L, 1);
}
