namespace Client.Lua;

/// <remarks>A name such as "AddTurnBehavior: param 1" begins the error of an argument.</remarks>
public static partial class LuaArgument
{
    /// <summary>The error with exactly this text, without a traceback.</summary>
    public static LuaException Wrong(string text) => new(text) { IsPlain = true };

    /// <summary>The living object of a class behind an argument. Scripts may pass a component by its scene object.</summary>
    public static T Living<T>(nint L, int index, string name) where T : class
        => Remaining<T>(L, index, name) ?? throw Missing($"{name} doesn't exist any more");

    /// <summary>As <see cref="Living"/>, but none for an object that has been destroyed.</summary>
    public static T? Remaining<T>(nint L, int index, string name) where T : class
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, index), out object? found))
            throw Missing($"{name} must be {typeof(T).Name}, got {LuaNativeApi.TypeNameAt(L, index)}");
        if (found is null || found is EngineObject engineObject && !engineObject.Exists())
            return null;
        if (found is T target)
            return target;
        if (found is GameObject owner && typeof(Component).IsAssignableFrom(typeof(T)))
            return owner.GetComponent<T>() ?? throw Missing($"{name}, {owner.Name}, has no {typeof(T).Name}");
        throw Missing($"{name} must be {typeof(T).Name}, got {found.GetType().Name}");
    }

    /// <summary>
    /// The system's form of an argument of any kind; none for those that have none, such as a table, one that isn't passed, or an
    /// object that the script has let go.
    /// </summary>
    public static object? Any(nint L, int index) => LuaNativeApi.lua_type(L, index) switch
    {
        LuaTypes.None or LuaTypes.Table or LuaTypes.Function or LuaTypes.Thread => null,
        LuaTypes.Userdata => LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, index), out object? found) ? found : null,
        _ => LuaObjectTranslator.GetObject(L, index),
    };

    public static string Text(nint L, int index, string name) => LuaNativeApi.ToString(L, index) ?? throw Wrong($"{name} must be string");

    /// <summary>The Lua thread, unless an argument has no fields that could be read.</summary>
    public static nint WithFields(nint L, int index, string name)
        => LuaNativeApi.lua_type(L, index) is LuaTypes.Table or LuaTypes.Userdata
            ? L
            : throw new LuaException($"{name}: attempt to index a {LuaNativeApi.TypeNameAt(L, index)} value");

    private static LuaException Missing(string problem) => new($"{ArgumentErrorAttribute.Traceback} {problem}");
}
