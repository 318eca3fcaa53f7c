using Client.Lua;
using Client.UI.Lists;

namespace Bindings.Wrappers;

internal static partial class LoopScrollRectWrap
{
    /// <summary>Scripts of lists call what is a property elsewhere.</summary>
    public static int IsActive(nint L) => LuaResult.Give(L, LuaArgument.Object<LoopScrollRect>(L, 1).IsActive);
}
