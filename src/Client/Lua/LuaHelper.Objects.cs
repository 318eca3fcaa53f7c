using Client.Core;

namespace Client.Lua;

/// <summary>The objects that scripts hold. A script sees each as a small block of Lua memory, known by its address.</summary>
public static unsafe partial class LuaHelper
{
    /// <summary>The object behind each address. An object lives at least as long as its entry.</summary>
    internal static readonly Dictionary<nint, object?> objectTable = [];

    /// <summary>The address last given to each object.</summary>
    private static readonly Dictionary<object, nint> ObjectAddresses = new(ReferenceComparer.Instance);

    /// <summary>The registry reference of the table that finds an object's live userdata by address.</summary>
    private static int _userdataCache;

    static LuaHelper() => EngineObject.Gone += Forget;

    /// <summary>Makes the weak table of live userdata. Once for each state, after binding the classes.</summary>
    public static void CreateUserdataCache(nint L)
    {
        LuaNativeApi.NewTable(L);
        LuaNativeApi.NewTable(L);
        LuaNativeApi.PushString(L, "v");
        LuaNativeApi.lua_setfield(L, -2, "__mode");
        LuaNativeApi.lua_setmetatable(L, -2);
        _userdataCache = LuaNativeApi.luaL_ref(L, LuaPseudoIndex.Registry);
    }

    /// <summary>Pushes an object under a class name, or nil for none. As long as a script holds it, it stays the same value.</summary>
    public static int PushObject(nint L, object? target, string className)
    {
        if (target is null)
            LuaNativeApi.lua_pushnil(L);
        else if (!FindCachedUserdata(L, target))
            CacheUserdata(L, target, NewUserdata(L, target), className);
        return 1;
    }

    /// <summary>Pushes an object under its own class, or under the nearest ancestor's that is bound.</summary>
    public static int PushObject(nint L, object? target)
        => PushObject(L, target, target is null ? "" : LuaClassRegistrar.NameOf(target.GetType()));

    /// <summary>Pushes any value in the form that scripts know.</summary>
    public static void PushValue(nint L, object? value)
    {
        switch (value)
        {
            case bool flag:
                LuaNativeApi.lua_pushboolean(L, flag);
                break;
            case string text:
                LuaNativeApi.PushString(L, text);
                break;
            case float or double or int or uint or short or ushort or byte or sbyte or Enum:
                LuaNativeApi.lua_pushnumber(L, Convert.ToDouble(value));
                break;
            case ValueType when ScriptRecord.Find(value.GetType()) is { } record:
                PushRecord(L, record, NumericType.Of(value.GetType())!.ToNumbers(value));
                break;
            default:
                PushObject(L, value);
                break;
        }
    }

    /// <summary>As <see cref="PushObject(nint, object?, string)"/>, but under the object's own class if that is bound.</summary>
    public static int PushObjectAs(nint L, object target, string requestedName)
    {
        if (!FindCachedUserdata(L, target))
            CacheUserdata(L, target, NewUserdata(L, target), FindRegisteredClassName(L, target, requestedName));
        return 1;
    }

    /// <remarks>
    /// Lua looks for garbage when its own memory has grown. So that bytes which no script needs any more don't fill the memory
    /// till then, their blocks are as large as they are; what nobody writes to takes no room.
    /// </remarks>
    public static nint NewUserdata(nint L, object target)
    {
        nint address = LuaNativeApi.lua_newuserdata(L, target is IByteHolder bytes ? Math.Max(bytes.Size(), 1) : 1);
        *(byte*)address = 1;
        RemoveObject(address); // left behind by a userdata that had no class to clean up after it
        objectTable[address] = target;
        if (LuaStateHolder.state?.ObjectOrigins is { } origins)
            origins[address] = GetTraceback(L, target.GetType().Name);
        return address;
    }

    /// <summary>Makes the userdata on top of the stack the one of an object, and gives it its class.</summary>
    public static void CacheUserdata(nint L, object target, nint address, string className)
    {
        ObjectAddresses[target] = address;
        LuaNativeApi.GetRef(L, _userdataCache);
        LuaNativeApi.lua_pushlightuserdata(L, address);
        LuaNativeApi.lua_pushvalue(L, -3);
        LuaNativeApi.lua_rawset(L, -3);
        LuaNativeApi.Pop(L, 1);
        LuaNativeApi.GetGlobal(L, className);
        if (LuaNativeApi.IsTable(L, -1))
            LuaNativeApi.lua_setmetatable(L, -2);
        else
            LuaNativeApi.Pop(L, 1);
    }

    /// <summary>Pushes the userdata that a script already holds for an object.</summary>
    public static bool FindCachedUserdata(nint L, object target)
    {
        if (!ObjectAddresses.TryGetValue(target, out nint address))
            return false;
        LuaNativeApi.GetRef(L, _userdataCache);
        LuaNativeApi.lua_pushlightuserdata(L, address);
        LuaNativeApi.lua_rawget(L, -2);
        LuaNativeApi.lua_remove(L, -2);
        if (LuaNativeApi.lua_type(L, -1) == LuaTypes.Userdata)
            return true;
        LuaNativeApi.Pop(L, 1);
        return false;
    }

    /// <summary>The name of an object's own class if that is bound, else the requested one.</summary>
    public static string FindRegisteredClassName(nint L, object target, string requestedName)
    {
        string name = target.GetType().Name;
        if (name == requestedName)
            return name;
        LuaNativeApi.GetGlobal(L, name);
        LuaTypes type = LuaNativeApi.lua_type(L, -1);
        LuaNativeApi.Pop(L, 1);
        switch (type)
        {
            case LuaTypes.Nil:
                return requestedName;
            case LuaTypes.Table:
                return name;
            default:
                Log.Error(name + "is not lua table");
                return "";
        }
    }

    /// <summary>Finds the object behind an address, which may be none.</summary>
    public static bool TryGetObject(nint address, out object? target) => objectTable.TryGetValue(address, out target);

    /// <summary>Lets an object go; a userdata of it that a script still holds stands for nothing from now on.</summary>
    public static void RemoveObject(nint address)
    {
        LuaStateHolder.state?.ObjectOrigins?.Remove(address);
        if (objectTable.Remove(address, out object? target) && target is not null
            && ObjectAddresses.TryGetValue(target, out nint latest) && latest == address)
            ObjectAddresses.Remove(target);
    }

    /// <summary>Runs when Lua has collected the userdata of an object.</summary>
    public static int GcObject(nint L)
    {
        RemoveObject(LuaNativeApi.lua_touserdata(L, 1));
        return 0;
    }

    /// <summary>Lets the object behind argument 1 go before Lua does.</summary>
    public static int UnbindUserdata(nint L) => GcObject(L);

    /// <summary>A member of every engine class: whether the object doesn't exist (any more).</summary>
    public static int IsNil(nint L)
    {
        bool exists = TryGetObject(LuaNativeApi.lua_touserdata(L, 1), out object? target)
            && (target is EngineObject engineObject ? engineObject.Exists() : target is not null);
        LuaNativeApi.lua_pushboolean(L, !exists);
        return 1;
    }

    /// <summary>A member of every class. It takes anything and does nothing.</summary>
    public static int Unbind(nint L) => 0;

    /// <summary>The object of a class behind an argument, or a Lua error.</summary>
    public static T? CheckObject<T>(nint L, int index, string functionName) where T : class
    {
        if (TryGetObject(LuaNativeApi.lua_touserdata(L, index), out object? target))
        {
            if (target is null)
                return null;
            if (target is T match)
                return match;
        }
        throw new LuaException($"bad param #{index} to {functionName} ({typeof(T).FullName} expected, got invalid userdata)");
    }

    /// <summary>Frees a destroyed object, though scripts may keep its userdata for long, which stands for no object from now on.</summary>
    /// <remarks>Otherwise a function that listens to a control and mentions it would keep both forever.</remarks>
    private static void Forget(EngineObject target)
    {
        if (ObjectAddresses.Remove(target, out nint address))
            objectTable[address] = null;
    }
}
