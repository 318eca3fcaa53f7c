using Client.Lua;
using Engine;
using Engine.UI.Events;

namespace Bindings;

/// <summary>Conversions that only generated wrappers need.</summary>
internal static class Crossing
{
    /// <summary>A number that an enumeration has a name for; any other could stop what reads it later.</summary>
    public static int Enumeration<T>(nint L, int index) where T : struct, Enum
    {
        int number = LuaNativeApi.lua_tointeger(L, index);
        return EnumerationValues.Of<T>().Contain(number) ? number : throw new LuaException($"{typeof(T).Name} has no value {number}");
    }

    /// <summary>All arguments from an index on, or the elements of a table in their place. Each is read at the top of the stack.</summary>
    public static T[] Rest<T>(nint L, int index, Func<nint, T> read)
    {
        int count = LuaNativeApi.lua_gettop(L) - index + 1;
        if (count == 1 && ArgumentKind.IsList(L, index, static _ => true))
            return LuaArgument.List(L, index, read);
        T[] rest = new T[Math.Max(count, 0)];
        for (int i = 0; i < rest.Length; i++)
        {
            LuaNativeApi.lua_pushvalue(L, index + i);
            rest[i] = read(L);
            LuaNativeApi.Pop(L, 1);
        }
        return rest;
    }

    /// <summary>Pushes an event of a component, which ends what scripts add to it.</summary>
    public static int PushEvent(nint L, UIEventBase? happened, Component owner)
    {
        if (happened is not null)
            happened.Owner = owner;
        return LuaHelper.PushObject(L, happened);
    }

    /// <summary>Pushes an object under the class that a text at an index names, else under its own.</summary>
    public static void PushResult(nint L, object? result, int index)
    {
        if (ArgumentKind.IsText(L, index))
            LuaHelper.PushObject(L, result, LuaNativeApi.ToString(L, index)!);
        else
            LuaHelper.PushObject(L, result);
    }
}
