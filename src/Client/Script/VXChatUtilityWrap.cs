/*
 * Registers one Lua function that reads the text at argument 1, passes it through
 * VXChatUtility.PreProcessChatInput and pushes what comes back as its single result.
 */
using Client.Chat;
using Client.Lua;

namespace Client.Script;

/// <summary>The script table "VXChatUtility".</summary>
public static class VXChatUtilityWrap
{
    /// <summary>Fills the scripts' global table.</summary>
    public static void Register(nint L)
        => LuaRegEntry.RegisterLibrary(L, nameof(VXChatUtility), new LuaRegEntry(nameof(VXChatUtility.PreProcessChatInput), PreProcessChatInput));

    private static int PreProcessChatInput(nint L)
    {
        LuaNativeApi.PushString(L, VXChatUtility.PreProcessChatInput(GameUtil.TextAt(L, 1)));
        return 1;
    }
}
