using Client.Lua;
using Client.UI.Lists;

namespace Bindings.Wrappers;

internal static partial class LoopScrollPrefabSourceWrap
{
    public static int SetCellbackGetPrefabNameByIndex(nint L)
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out object? found) || found is not LoopScrollPrefabSource target)
            throw new LuaException("SetCellbackGetPrefabNameByIndex  param1 'self' is nil!");
        target.SetCellbackGetPrefabNameByIndex(LuaFunctionRef.FromArgument(L, 2)
            ?? throw new LuaException("SetCellbackGetPrefabNameByIndex  param2 type must be function"));
        return 0;
    }
}
