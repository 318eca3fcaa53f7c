namespace Client.Lua;

public static class LuaObjectTranslator
{
    /// <summary>The system's form of a Lua value: a bool, double, string, address or the object behind a userdata.</summary>
    /// <remarks>An engine object may have been destroyed since the script got it. A table or function is a Lua error.</remarks>
    public static object? GetObject(nint L, int index)
    {
        switch (LuaNativeApi.lua_type(L, index))
        {
            case LuaTypes.Userdata:
                return LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, index), out object? target)
                    ? target
                    : throw new LuaException("GetObj: obj not exist");
            case LuaTypes.Nil:
                return null;
            case LuaTypes.Boolean:
                return LuaNativeApi.lua_toboolean(L, index);
            case LuaTypes.LightUserdata:
                return LuaNativeApi.lua_touserdata(L, index);
            case LuaTypes.Number:
                return LuaNativeApi.lua_tonumber(L, index);
            case LuaTypes.String:
                return LuaNativeApi.ToString(L, index);
            default:
                throw new LuaException("GetObj: wrong value type: " + LuaNativeApi.TypeNameAt(L, index));
        }
    }
}
