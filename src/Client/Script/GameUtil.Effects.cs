using Client.Fx.Playing;
using Client.Lua;
using static Client.Lua.LuaResult;

namespace Client.Script;

/// <summary>Effects.</summary>
public static partial class GameUtil
{
    /// <summary>
    /// Gives the object of an effect, whose FxOne plays it, or nil when all others are more important. Arguments: path,
    /// priority (the smaller, the more important).
    /// </summary>
    public static int RequestFx(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 1), "RequestFx: param 1 must be string");
        int priority = LuaNativeApi.lua_gettop(L) < 2 ? FxCacheMan.UsualPriority : LuaNativeApi.lua_tointeger(L, 2);
        return Give(L, FxCacheMan.Instance.RequestFx(LuaArgument.Text(L, 1), priority)?.GameObject);
    }
}
