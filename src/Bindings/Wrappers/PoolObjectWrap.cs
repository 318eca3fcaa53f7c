using Client.Lua;
using Client.Res.Parking;

namespace Bindings.Wrappers;

internal static partial class PoolObjectWrap
{
    /// <summary>Ties the script's table to a pooled object.</summary>
    public static int SetLuaObj(nint L)
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out object? found) || found is not PoolObject target)
            throw new LuaException("SetLuaObj #1 must be PoolObject Object");
        if (!LuaNativeApi.IsTable(L, 2))
            throw new LuaException("SetLuaObj #2 must be a table");
        target.SetLuaObj(LuaReference.To(L, 2));
        return 0;
    }
}
