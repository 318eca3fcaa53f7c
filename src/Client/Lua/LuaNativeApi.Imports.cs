using System.Runtime.InteropServices;

namespace Client.Lua;

/// <summary>The library's entry points. Those without garbage collector transition are short and call nothing back.</summary>
public static unsafe partial class LuaNativeApi
{
    [LibraryImport(Library), SuppressGCTransition]
    public static partial nint lua_runningthread(nint L);

    [LibraryImport(Library, EntryPoint = "host_close")]
    public static partial void lua_close(nint L);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial int lua_gettop(nint L);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_settop(nint L, int index);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_pushvalue(nint L, int index);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_insert(nint L, int index);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_remove(nint L, int index);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_replace(nint L, int index);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_pushnil(nint L);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_pushboolean(nint L, int value);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_pushnumber(nint L, double value);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial void lua_pushlightuserdata(nint L, nint value);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial LuaTypes lua_type(nint L, int index);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial nint lua_typename(nint L, LuaTypes type);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial double lua_tonumber(nint L, int index);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial nint lua_touserdata(nint L, int index);

    [LibraryImport(Library), SuppressGCTransition]
    public static partial nint lua_topointer(nint L, int index);

    [LibraryImport(Library, EntryPoint = "host_objlen"), SuppressGCTransition]
    public static partial int lua_objlen(nint L, int index);

    /// <summary>Calls a function; the status isn't 0 when it fails, with the message on top. The handler's index may be 0.</summary>
    [LibraryImport(Library, EntryPoint = "host_pcall")]
    public static partial int lua_pcall(nint L, int arguments, int results, int handler);

    public static void lua_pushinteger(nint L, int value) => lua_pushnumber(L, value);

    public static int lua_tointeger(nint L, int index) => (int)native_tointeger(L, index);

    /// <summary>As <see cref="lua_pcall"/>, with an error handler that is kept in the registry.</summary>
    [LibraryImport(Library, EntryPoint = "host_call_handled")]
    internal static partial int CallHandled(nint L, int arguments, int results, int handler);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int luaL_loadbuffer(nint L, nint chunk, nint length, string name);

    /// <summary>Stores the members of a bound class in the table on top.</summary>
    /// <param name="L">The Lua thread.</param>
    /// <param name="names">Each ends with a zero byte, and an empty one ends the list.</param>
    /// <param name="type">The number of the class, for finding the functions at their first call.</param>
    [LibraryImport(Library, EntryPoint = "host_setmembers")]
    internal static partial int SetMembers(nint L, byte* names, int type);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint host_newstate(nint memoryLimit, string recordNames);

    [LibraryImport(Library)]
    private static partial int host_openlibs(nint L);

    [LibraryImport(Library)]
    private static partial int host_pushlstring(nint L, byte* text, nint length);

    [LibraryImport(Library, EntryPoint = "lua_pushstdcallcfunction")]
    private static partial int host_pushfunction(nint L, delegate*<nint, int> function);

    [LibraryImport(Library)]
    private static partial int host_newuserdata(nint L, nint size, nint* address);

    [LibraryImport(Library)]
    private static partial int host_createtable(nint L, int items, int fields);

    [LibraryImport(Library)]
    private static partial int host_tolstring(nint L, int index, nint* length, nint* text);

    [LibraryImport(Library, EntryPoint = "lua_isnumber"), SuppressGCTransition]
    private static partial int native_isnumber(nint L, int index);

    [LibraryImport(Library, EntryPoint = "lua_toboolean"), SuppressGCTransition]
    private static partial int native_toboolean(nint L, int index);

    [LibraryImport(Library, EntryPoint = "lua_tointeger"), SuppressGCTransition]
    private static partial nint native_tointeger(nint L, int index);

    [LibraryImport(Library, EntryPoint = "lua_rawequal"), SuppressGCTransition]
    private static partial int native_rawequal(nint L, int left, int right);

    [LibraryImport(Library)]
    private static partial int host_gettable(nint L, int table);

    [LibraryImport(Library)]
    private static partial int host_settable(nint L, int table);

    [LibraryImport(Library), SuppressGCTransition]
    private static partial int host_rawget(nint L, int table);

    [LibraryImport(Library), SuppressGCTransition]
    private static partial int host_rawgeti(nint L, int table, int key);

    [LibraryImport(Library)]
    private static partial int host_rawset(nint L, int table);

    [LibraryImport(Library)]
    private static partial int host_rawseti(nint L, int table, int key);

    [LibraryImport(Library)]
    private static partial int host_next(nint L, int table, int* found);

    [LibraryImport(Library), SuppressGCTransition]
    private static partial int host_setmetatable(nint L, int value);

    [LibraryImport(Library)]
    private static partial int host_ref(nint L, int* reference);

    [LibraryImport(Library), SuppressGCTransition]
    private static partial void host_unref(nint L, int reference);

    [LibraryImport(Library)]
    private static partial int host_checkstack(nint L, int slots);
}
