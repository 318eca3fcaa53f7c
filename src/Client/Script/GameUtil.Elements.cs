using Client.Lua;
using Engine.UI.Controls;
using Engine.UI.Fonts;
using Engine.WKit.Widgets;

namespace Client.Script;

/// <summary>Searches in panels, and small services for their elements.</summary>
public static partial class GameUtil
{
    /// <summary>Replaces the texts that one can choose from.</summary>
    public static int SetDropdownOptions(nint L)
    {
        Dropdown target = LuaArgument.Bound<Dropdown>(L, 1);
        LuaArgument.Check(LuaNativeApi.IsTable(L, 2), "SetDropdownOptions: param 2 must be table");
        List<string> texts = [];
        LuaNativeApi.lua_settop(L, 2);
        LuaNativeApi.lua_pushnil(L);
        while (LuaNativeApi.lua_next(L, 2))
        {
            texts.Add(LuaNativeApi.ToString(L, -1) ?? throw new LuaException("Lua traceback:"));
            LuaNativeApi.Pop(L, 1);
        }
        target.ClearOptions();
        target.AddOptions(texts);
        return 0;
    }

    /// <summary>The highest depth of the toolkit's widgets on an object and below it, at least 0.</summary>
    public static int GetMaxWKitDepthRecursively(nint L)
    {
        if (LivingObjectAt(L, 1) is not { } target)
            return 0;
        int highest = 0;
        ForWidgets(target.Transform, widget => highest = Math.Max(highest, widget.Depth));
        return LuaResult.Give(L, highest);
    }

    /// <summary>Moves all those widgets up by some depth.</summary>
    public static int AddWKitDepthRecursively(nint L)
    {
        if (LivingObjectAt(L, 1) is not { } target)
            return 0;
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 2), "AddWKitDepthRecursively: param 2 must be number");
        int more = LuaNativeApi.lua_tointeger(L, 2);
        ForWidgets(target.Transform, widget => widget.Depth += more);
        return 0;
    }

    /// <summary>Finds the object with a name that is nearest below another, or that one itself. The last argument says whether to ignore case.</summary>
    public static int FindChildBFS(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 2), "FindChildBFS: param 2 must be string");
        LuaArgument.Check(LuaNativeApi.IsBoolean(L, 3), "FindChildBFS: param 3 must be bool");
        return FindNearest(L, string.Equals);
    }

    /// <summary>The same for the end of a name.</summary>
    public static int FindChildBFSByPostfix(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isstring(L, 2), "FindChildBFSByPostfix: param 2 must be string");
        LuaArgument.Check(LuaNativeApi.IsBoolean(L, 3), "FindChildBFSByPostfix: param 3 must be bool");
        return FindNearest(L, (name, end, comparison) => name.EndsWith(end, comparison));
    }

    /// <summary>Has a font draw the characters of a text in a size and style, so that they are there when they are needed.</summary>
    public static int FontRequestCharactersInTexture(nint L)
    {
        Font font = LuaArgument.Bound<Font>(L, 1);
        font.RequestCharacters(LuaNativeApi.ToString(L, 2) ?? "", LuaNativeApi.lua_tointeger(L, 3), (FontStyle)LuaNativeApi.lua_tointeger(L, 4));
        return 0;
    }

    /// <summary>Scripts of an older debugging aid hand it the points of an area; it only checks them.</summary>
    public static int SelectorGizmosDebug(nint L)
    {
        LuaArgument.Check(LuaNativeApi.IsTable(L, 1), "SetSelectorGizmos: param 1 must be table");
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 2), "SetSelectorGizmos: param 2 must be usredata");
        LuaArgument.List(L, 1, static L => LuaHelper.ToVector2(L, -1));
        LuaArgument.Bound<object>(L, 2);
        return 0;
    }

    private static int FindNearest(nint L, Func<string, string, StringComparison, bool> fits)
    {
        Queue<Transform> queue = new([LuaArgument.Bound<GameObject>(L, 1).Transform]);
        string sought = LuaArgument.Text(L, 2);
        StringComparison comparison = LuaNativeApi.lua_toboolean(L, 3) ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal;
        while (queue.TryDequeue(out Transform? next))
        {
            if (fits(next.Name, sought, comparison))
                return LuaHelper.PushObject(L, next.GameObject);
            foreach (Transform child in next.Children)
                queue.Enqueue(child);
        }
        return 0;
    }

    private static void ForWidgets(Transform top, Action<WKWidget> action)
    {
        if (top.GetComponent<WKWidget>() is { } widget)
            action(widget);
        foreach (Transform child in top.Children)
            ForWidgets(child, action);
    }
}
