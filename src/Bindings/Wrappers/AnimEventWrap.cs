using Client.Actors.Looks;
using Client.Lua;

namespace Bindings.Wrappers;

internal static partial class AnimEventWrap
{
    /// <summary>The table with the functions, and the one that they get first.</summary>
    public static int SetMsgTable(nint L)
    {
        AnimEvent target = LuaArgument.Object<AnimEvent>(L, 1);
        for (int index = 2; index <= 3; index++)
            LuaArgument.Check(LuaNativeApi.IsTable(L, index), $"SetMsgTable #{index} must be a table");
        target.SetMsgTable(LuaReference.To(L, 2), LuaReference.To(L, 3));
        return 0;
    }
}
