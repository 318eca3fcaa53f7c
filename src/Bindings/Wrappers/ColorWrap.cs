using Client.Lua;

namespace Bindings.Wrappers;

internal static partial class ColorWrap
{
    /// <summary>Every read of a colour gives a new object, so scripts compare what is in them.</summary>
    public static int __eq(nint L) => LuaResult.Give(L, LuaArgument.Value<Color>(L, 1) == LuaArgument.Value<Color>(L, 2));
}
