/*
 * Checks an argument's kind without changing the stack and hands L on, so a check can wrap the L
 * of the reading call; the caller's name goes into the error.
 */
using System.Runtime.CompilerServices;

namespace Client.Lua;

/// <remarks>These give back the Lua thread, unless an argument is of another kind than what reads it then: that is an error.</remarks>
public static partial class LuaArgument
{
    /// <summary>
    /// Nil fails here, unlike in the checks below, but a text such as "12" passes, as Lua converts
    /// it.
    /// </summary>
    public static nint WithNumber(nint L, int index, [CallerMemberName] string member = "")
        => LuaNativeApi.lua_isnumber(L, index) ? L : throw Misfit("a number", L, index, member);

    /// <summary>
    /// Numbers pass too, since lua_isstring accepts them.
    /// </summary>
    public static nint WithText(nint L, int index, [CallerMemberName] string member = "")
        => LuaNativeApi.lua_isstring(L, index) || IsAbsent(L, index) ? L : throw Misfit("a string", L, index, member);

    public static nint WithTable(nint L, int index, [CallerMemberName] string member = "")
        => LuaNativeApi.IsTable(L, index) || IsAbsent(L, index) ? L : throw Misfit("a table", L, index, member);

    public static nint WithFunction(nint L, int index, [CallerMemberName] string member = "")
        => LuaNativeApi.IsFunction(L, index) || IsAbsent(L, index) ? L : throw Misfit("a function", L, index, member);

    /// <summary>
    /// An index of -1 is reported as "list item", 2 as "#2".
    /// </summary>
    private static LuaException Misfit(string expected, nint L, int index, string member)
        => Misfit(expected, LuaNativeApi.TypeNameAt(L, index), index, member);
}
