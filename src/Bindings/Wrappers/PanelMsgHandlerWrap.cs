using Client.Lua;
using Client.UI.Events;

namespace Bindings.Wrappers;

/// <summary>What the message handlers of both kinds of panels offer to scripts.</summary>
internal static class PanelMsgHandlerWrap
{
    public static int SetMsgTable(nint L)
    {
        PanelMsgHandler target = Receiver(L, "Lua traceback:");
        for (int index = 2; index <= 3; index++)
        {
            if (!LuaNativeApi.IsTable(L, index))
                throw new LuaException($"SetMsgTable #{index} must be a table");
        }
        target.setMsgTable(LuaReference.To(L, 2), LuaReference.To(L, 3));
        return 0;
    }

    public static int Touch(nint L)
    {
        PanelMsgHandler target = Receiver(L, "Touch #1 must be GUIMsgHandler obj");
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 2), out object? root) || root is not (GameObject or null))
            throw new LuaException($"Touch #2 must be {nameof(GameObject)}");
        target.Touch((GameObject?)root ?? throw LuaArgument.NullObject());
        return 0;
    }

    private static PanelMsgHandler Receiver(nint L, string message)
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out object? found))
            throw new LuaException(message);
        return found is PanelMsgHandler target && target.Exists() ? target : throw LuaArgument.NullObject();
    }
}
