using Client.Actors.Looks;
using Client.Lua;

namespace Bindings.Wrappers;

internal static unsafe partial class AnimEventWrap
{
    /// <summary>The table with the functions, and the one that they get first.</summary>
    public static int SetMsgTable(nint L)
    {
        AnimEvent target = LuaArgument.Object<AnimEvent>(L, 1);
        for (int index = 2; index <= 3; index++)
            LuaArgument.Check(LuaNativeApi.IsTable(L, index), $"SetMsgTable #{index} must be a table");
        LuaNativeApi.lua_pushvalue(L, 2);
        int functions = LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry);
        LuaNativeApi.lua_pushvalue(L, 3);
        target.SetMsgTable(functions, LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry));
        return 0;
    }
}
