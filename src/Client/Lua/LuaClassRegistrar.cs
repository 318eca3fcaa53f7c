namespace Client.Lua;

/// <summary>Makes the bound classes visible to scripts.</summary>
/// <remarks>
/// Each class N gets three globals: "mtN" holds its members, "mtpN" links the members of its children to them, and N is
/// the metatable of its objects and the way to its static members.
/// </remarks>
public static class LuaClassRegistrar
{
    private static readonly List<LuaClassBinding> Bindings = [];

    /// <summary>Adds classes, which the next state binds.</summary>
    public static void Add(params ReadOnlySpan<LuaClassBinding> bindings) => Bindings.AddRange(bindings);

    /// <summary>Builds the member table of every class. It precedes the declarations, so the order of the classes is free.</summary>
    public static void RegisterAllMembers(nint L)
    {
        foreach (LuaClassBinding binding in Bindings)
            binding.Register(L);
    }

    public static void DeclareAllClasses(nint L)
    {
        foreach (LuaClassBinding binding in Bindings)
            binding.DeclareClass(L);
    }

    /// <summary>Makes the class table of a class whose members are registered. The parent's name may be empty.</summary>
    public static void BeginClass(nint L, string name, string parent)
    {
        LuaNativeApi.GetGlobal(L, "mt" + name);
        if (parent.Length > 0)
        {
            LuaNativeApi.GetGlobal(L, "mtp" + parent);
            LuaNativeApi.lua_setmetatable(L, -2);
        }
        LuaNativeApi.NewTable(L);
        LuaNativeApi.PushString(L, name);
        LuaNativeApi.lua_setfield(L, -2, "name");
        LuaNativeApi.PushCFunction(L, LuaHelper.GcObject);
        LuaNativeApi.lua_setfield(L, -2, "__gc");
        LuaNativeApi.NewTable(L);

        LuaNativeApi.GetGlobal(L, "createcstable");
        LuaNativeApi.lua_pushvalue(L, -4);
        LuaNativeApi.lua_pushvalue(L, -4);
        LuaNativeApi.lua_pushvalue(L, -4);
        if (LuaNativeApi.lua_pcall(L, 3, 0, 0) != 0)
        {
            Engine.Log.Error($"class {name} has no indexers: {LuaNativeApi.ToString(L, -1)}");
            LuaNativeApi.Pop(L, 1);
        }
        LuaNativeApi.lua_setmetatable(L, -2);
        LuaNativeApi.SetGlobal(L, name);
        LuaNativeApi.Pop(L, 1);
    }
}
