using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>Finds and adds components whose class a script names in argument 2. An unknown name finds nothing, and the log says so.</summary>
internal static class ComponentsByName
{
    public static int GetComponent(nint L, GameObject target) => Push(L, Find(L) is { } type ? target.GetComponent(type) : null);

    /// <summary>Gives nil when the class can't be added, a second transform for example.</summary>
    public static int AddComponent(nint L, GameObject target)
    {
        Component? added = null;
        try
        {
            if (Find(L) is { } type)
                added = target.AddComponent(type);
        }
        catch (ArgumentException error)
        {
            Engine.Log.Warning(error.Message);
        }
        return Push(L, added);
    }

    /// <summary>Searches inactive objects too.</summary>
    public static int GetComponentInChildren(nint L, GameObject target)
        => Push(L, Find(L) is { } type ? LuaHelper.GetComponentInChildren(target, type) : null);

    public static int GetComponentInParent(nint L, GameObject target)
    {
        Type? type = Find(L);
        for (Transform? node = target.Transform; node is not null && type is not null; node = node.Parent)
        {
            if (node.GameObject.GetComponent(type) is { } found)
                return Push(L, found);
        }
        return Push(L, null);
    }

    public static int GetComponents(nint L, GameObject target) => PushList(L, target.GetComponents<Component>());

    public static int GetComponentsInChildren(nint L, GameObject target)
        => PushList(L, target.GetComponentsInChildren<Component>(LuaNativeApi.lua_toboolean(L, 3)));

    public static int GetComponentsInParent(nint L, GameObject target)
        => PushList(L, target.GetComponentsInParent<Component>(LuaNativeApi.lua_toboolean(L, 3)));

    private static Type? Find(nint L)
    {
        string? name = LuaNativeApi.ToString(L, 2);
        Type? type = ComponentTypeTable.Find(name);
        if (type is null)
            Engine.Log.Warning(LuaHelper.GetTraceback(L, $"scripts have no component class \"{name}\"; those that they get bear the mark [ForScripts]"));
        return type;
    }

    private static int Push(nint L, Component? found)
    {
        if (found.Exists())
            return LuaHelper.PushObjectAs(L, found, LuaNativeApi.ToString(L, 2)!);
        LuaNativeApi.lua_pushnil(L);
        return 1;
    }

    private static int PushList(nint L, Component[] candidates)
    {
        Type? type = Find(L);
        string? name = LuaNativeApi.ToString(L, 2);
        LuaNativeApi.NewTable(L);
        int count = 0;
        foreach (Component candidate in candidates)
        {
            if (type?.IsInstanceOfType(candidate) != true)
                continue;
            LuaHelper.PushObjectAs(L, candidate, name!);
            LuaNativeApi.lua_rawseti(L, -2, ++count);
        }
        return 1;
    }
}
