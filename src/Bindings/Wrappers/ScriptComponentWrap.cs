using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>Delayed calls of script functions, which go once they are made.</summary>
internal static partial class ScriptComponentWrap
{
    public static int CallLater(nint L)
    {
        ScriptComponent owner = Receiver(L);
        owner.CallLater(LuaFunctionRef.ForLastCall(L, 2, isToCome: true), LuaNativeApi.ToFloat(L, 3));
        return 0;
    }

    public static int IsCallPending(nint L) => LuaResult.Give(L, Receiver(L).IsCallPending(LuaFunctionRef.ForLastCall(L, 2, isToCome: false)));

    public static int CancelCall(nint L)
    {
        Receiver(L).CancelCall(LuaFunctionRef.ForLastCall(L, 2, isToCome: false));
        return 0;
    }

    private static ScriptComponent Receiver(nint L) => LuaArgument.Object<ScriptComponent>(L, 1);
}
