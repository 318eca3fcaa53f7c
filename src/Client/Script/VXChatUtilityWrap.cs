using Client.Chat;
using Client.Lua;

namespace Client.Script;

/// <summary>The script table "VXChatUtility".</summary>
public static class VXChatUtilityWrap
{
    /// <remarks>Kept for the whole run: scripts may call the functions at any time.</remarks>
    private static readonly LuaRegEntry[] Entries = [new(nameof(VXChatUtility.PreProcessChatInput), PreProcessChatInput)];

    /// <summary>Fills the scripts' global table.</summary>
    public static void Register(nint L) => LuaRegEntry.RegisterLibrary(L, nameof(VXChatUtility), Entries);

    private static int PreProcessChatInput(nint L)
    {
        LuaNativeApi.PushString(L, VXChatUtility.PreProcessChatInput(GameUtil.TextAt(L, 1)));
        return 1;
    }
}
