using Client.Chat.Markup;
using Client.Lua;
using Client.Net.Buffers;

namespace Bindings.Wrappers;

internal static partial class VXChatUtilityWrap
{
    /// <remarks>Errors count as those of the panels' handlers do, where the handler comes first.</remarks>
    public static int SetMsgTable(nint L)
    {
        for (int index = 1; index <= 2; index++)
        {
            if (!LuaNativeApi.IsTable(L, index))
                throw new LuaException($"SetMsgTable #{index + 1} must be a table");
        }
        VXChatUtility.SetMsgTable(LuaReference.To(L, 1), LuaReference.To(L, 2));
        return 0;
    }

    public static int ServerToText(nint L)
        => LuaResult.Give(L, VXChatUtility.ServerToText(LuaArgument.Text(L, 1), LuaArgument.Bound<Octets>(L, 2)));
}
