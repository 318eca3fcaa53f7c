using Client.Lua;
using Engine.UI;

namespace Bindings.Wrappers;

/// <summary>Gives the corners as a list: lower left, upper left, upper right, lower right.</summary>
internal static partial class RectTransformWrap
{
    public static int GetLocalCorners(nint L)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        LuaArgument.Object<RectTransform>(L, 1).GetLocalCorners(corners);
        return Push(L, corners);
    }

    public static int GetWorldCorners(nint L)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        LuaArgument.Object<RectTransform>(L, 1).GetWorldCorners(corners);
        return Push(L, corners);
    }

    private static int Push(nint L, ReadOnlySpan<Vector3> corners)
    {
        LuaNativeApi.lua_createtable(L, corners.Length, 0);
        for (int i = 0; i < corners.Length; i++)
        {
            LuaHelper.PushRecord(L, corners[i]);
            LuaNativeApi.lua_rawseti(L, -2, i + 1);
        }
        return 1;
    }
}
