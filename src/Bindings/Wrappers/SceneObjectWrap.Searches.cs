using Client.Lua;
using Engine.Rendering.Renderers;
using Engine.Rendering;
using Engine.WKit.Panels;
using Engine.WKit;

namespace Bindings.Wrappers;

/// <summary>Searches and switches over everything below an object. The first three give no value at all when nothing is found.</summary>
internal static partial class SceneObjectWrap
{
    public static int FindChild(nint L) => PushIfFound(L, LuaHelper.FindChild(Target(L), Text(L, 2)));

    public static int FindChildDirect(nint L)
        => PushIfFound(L, LuaHelper.FindChildDirect(Target(L), LuaNativeApi.ToString(L, 2), LuaNativeApi.lua_toboolean(L, 3)));

    public static int FindChildByPrefix(nint L)
        => PushIfFound(L, LuaHelper.FindChildByPrefix(Target(L), Text(L, 2), LuaNativeApi.lua_toboolean(L, 3)));

    /// <summary>Follows a path through direct children only.</summary>
    public static int FindDirect(nint L) => Push(L, TransformOf(L).Find(Text(L, 2))?.GameObject);

    public static int RenderHide(nint L)
    {
        LuaHelper.RenderHide(Target(L), LuaNativeApi.lua_toboolean(L, 2));
        return 0;
    }

    public static int GetRenderersInChildren(nint L)
    {
        Renderer[] renderers = Target(L).GetComponentsInChildren<Renderer>(includeInactive: true);
        LuaNativeApi.lua_createtable(L, renderers.Length, 0);
        for (int i = 0; i < renderers.Length; i++)
        {
            LuaHelper.PushObject(L, renderers[i], renderers[i] switch
            {
                MeshRenderer => nameof(MeshRenderer),
                SkinnedMeshRenderer => nameof(SkinnedMeshRenderer),
                _ => nameof(Renderer),
            });
            LuaNativeApi.lua_rawseti(L, -2, i + 1);
        }
        return 1;
    }

    /// <summary>Reaches everything below the object too, unless argument 3 is false.</summary>
    public static int SetLayer(nint L)
    {
        bool recursive = !LuaNativeApi.IsBoolean(L, 3) || LuaNativeApi.lua_toboolean(L, 3);
        LuaHelper.SetLayer(Target(L), LuaNativeApi.lua_tointeger(L, 2), recursive);
        return 0;
    }

    /// <summary>Numbers the panels on and below the object from a depth on, in their present order, and gives the last number.</summary>
    public static int BringUIPanelTopDepth(nint L)
    {
        GameObject target = Target(L);
        if (!LuaNativeApi.lua_isnumber(L, 2))
            throw new LuaException("BringUIPanelTopDepth #2 must be a integer");
        int depth = LuaNativeApi.lua_tointeger(L, 2);
        foreach (WKPanel panel in target.GetComponentsInChildren<WKPanel>(includeInactive: true).OrderBy(panel => panel.Depth))
            panel.Depth = ++depth;
        return LuaResult.Give(L, depth);
    }

    private static int PushIfFound(nint L, GameObject? found) => found is null ? 0 : Push(L, found);
}
