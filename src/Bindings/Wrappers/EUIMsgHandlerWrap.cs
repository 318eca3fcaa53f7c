using Client.Lua;
using Client.UI.Events;

namespace Bindings.Wrappers;

internal static unsafe partial class EUIMsgHandlerWrap
{
    public static int SetMsgTable(nint L)
    {
        EUIMsgHandler target = Receiver(L, "Lua traceback:");
        for (int index = 2; index <= 3; index++)
        {
            if (!LuaNativeApi.IsTable(L, index))
                throw new LuaException($"SetMsgTable #{index} must be a table");
        }
        LuaNativeApi.lua_pushvalue(L, 2);
        int messageTable = LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry);
        LuaNativeApi.lua_pushvalue(L, 3);
        target.setMsgTable(messageTable, LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry));
        return 0;
    }

    public static int Touch(nint L)
    {
        EUIMsgHandler target = Receiver(L, "Touch #1 must be GUIMsgHandler obj");
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 2), out object? root))
            throw new LuaException($"Touch #2 must be {nameof(GameObject)}");
        target.Touch((GameObject?)root ?? throw LuaArgument.NullObject());
        return 0;
    }

    private static EUIMsgHandler Receiver(nint L, string message)
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out object? found))
            throw new LuaException(message);
        return (EUIMsgHandler)found! is var target && target.Exists() ? target : throw LuaArgument.NullObject();
    }
}
