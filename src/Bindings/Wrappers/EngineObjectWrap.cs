using Client.Lua;

namespace Bindings.Wrappers;

internal static partial class EngineObjectWrap
{
    /// <summary>Destroys an object at the end of the frame, or after some seconds.</summary>
    public static int Destroy(nint L)
    {
        EngineObject target = LuaArgument.Object<EngineObject>(L, 1);
        if (LuaArgument.IsAbsent(L, 2))
        {
            target.Destroy();
            LuaHelper.ForgetDestroyed(LuaNativeApi.lua_touserdata(L, 1));
        }
        else
            target.Destroy(LuaNativeApi.ToFloat(L, 2));
        return 0;
    }

    public static int DestroyNow(nint L)
    {
        LuaArgument.Object<EngineObject>(L, 1).DestroyNow();
        LuaHelper.ForgetDestroyed(LuaNativeApi.lua_touserdata(L, 1));
        return 0;
    }
}
