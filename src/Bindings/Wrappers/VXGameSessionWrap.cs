using System.Buffers.Binary;
using Client.Lua;
using Client.Net.Buffers;
using Client.Net.Protocols;
using Client.Net.Session;

namespace Bindings.Wrappers;

internal static partial class VXGameSessionWrap
{
    /// <summary>The one session, under its own class or under the one that is named.</summary>
    public static int Instance(nint L)
        => LuaHelper.PushObject(L, VXGameSession.Instance, LuaNativeApi.ToString(L, 1) ?? nameof(VXGameSession));

    public static int Tick(nint L)
    {
        BoundReceiver(L).Tick(LuaNativeApi.ToFloat(L, 2));
        return 0;
    }

    /// <summary>Sends a stream that holds the whole message, header included.</summary>
    public static int SendLuaProtocol(nint L)
    {
        VXGameSession session = BoundReceiver(L);
        OctetsStream stream = LuaArgument.Object<OctetsStream>(L, 3);
        session.SendNetData(new CommonData(LuaNativeApi.lua_tointeger(L, 2), stream)
        {
            msgType = (ushort)LuaNativeApi.lua_tointeger(L, 4),
        });
        return 0;
    }

    /// <summary>A table with the type and the stream of each received message in turn; nothing for an object of another class.</summary>
    public static int GetProtocols(nint L)
    {
        if (LuaObjectTranslator.GetObject(L, 1) is not VXGameSession session)
            return 0;
        List<CommonData> messages = session.GetProtocols();
        LuaNativeApi.lua_createtable(L, messages.Count * 2, 0);
        for (int i = 0; i < messages.Count; i++)
        {
            LuaNativeApi.lua_pushinteger(L, messages[i].Type);
            LuaNativeApi.lua_rawseti(L, -2, 2 * i + 1);
            LuaHelper.PushObject(L, messages[i].GetData());
            LuaNativeApi.lua_rawseti(L, -2, 2 * i + 2);
        }
        return 1;
    }

    /// <summary>Takes the first 8 bytes of a text, the lowest first.</summary>
    public static int SetToken(nint L)
    {
        VXGameSession session = Receiver(L);
        if (LuaNativeApi.ToBytes(L, 2) is not { } bytes)
            return 0;
        session.SetToken(BinaryPrimitives.TryReadUInt64LittleEndian(bytes, out ulong token)
            ? token
            : throw new LuaException("a token has 8 bytes"));
        return 0;
    }

    /// <summary>Whole milliseconds.</summary>
    public static int GetPing(nint L) => LuaResult.Give(L, (int)Receiver(L).NetMan.Ping);

    private static VXGameSession BoundReceiver(nint L)
        => LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out _) ? Receiver(L) : throw new LuaException("Lua traceback:");

    private static VXGameSession Receiver(nint L) => LuaArgument.Object<VXGameSession>(L, 1);
}
