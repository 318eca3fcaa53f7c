using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>Destroyed objects are let go at once, since a script may keep the dead value for long.</summary>
internal static partial class EngineObjectWrap
{
    /// <summary>Destroys an object at the end of the frame, or after some seconds.</summary>
    public static int Destroy(nint L)
    {
        EngineObject target = LuaArgument.Object<EngineObject>(L, 1);
        if (!LuaArgument.IsAbsent(L, 2))
        {
            target.Destroy(LuaNativeApi.ToFloat(L, 2));
            return 0;
        }
        target.Destroy();
        return LuaHelper.UnbindUserdata(L);
    }

    public static int DestroyNow(nint L)
    {
        LuaArgument.Object<EngineObject>(L, 1).DestroyNow();
        return LuaHelper.UnbindUserdata(L);
    }
}
