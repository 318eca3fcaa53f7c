using Client.Chat.Markup;
using Client.Lua;
using Client.Net;
using Client.Net.Buffers;

namespace Bindings.Wrappers;

internal static partial class VXChatUtilityWrap
{
    /// <summary>Takes the two tables, or their registry references.</summary>
    /// <remarks>Errors count as those of the panels' handlers do, where the handler comes first.</remarks>
    public static int SetMsgTable(nint L)
    {
        if (LuaArgument.IsNumber(L, 1) && LuaArgument.IsNumber(L, 2))
        {
            VXChatUtility.SetMsgTable(LuaNativeApi.lua_tointeger(L, 1), LuaNativeApi.lua_tointeger(L, 2));
            return 0;
        }
        for (int index = 1; index <= 2; index++)
        {
            if (!LuaNativeApi.IsTable(L, index))
                throw new LuaException($"SetMsgTable #{index + 1} must be a table");
        }
        VXChatUtility.SetMsgTable(LuaArgument.Keep(L, 1), LuaArgument.Keep(L, 2));
        return 0;
    }

    public static int ServerToText(nint L)
        => LuaResult.Give(L, VXChatUtility.ServerToText(LuaArgument.Text(L, 1), LuaArgument.Bound<Octets>(L, 2)));
}
