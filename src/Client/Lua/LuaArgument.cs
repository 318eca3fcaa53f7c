using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Client.Core;

namespace Client.Lua;

/// <summary>Reads the arguments of functions that scripts call. What doesn't fit becomes an error of the script.</summary>
/// <remarks>
/// What begins with "With" gives back the Lua thread, unless an argument is of another kind than what reads it then. A name such as
/// "AddTurnBehavior: param 1" begins the error of an argument.
/// </remarks>
public static class LuaArgument
{
    /// <summary>The error for an object that doesn't exist (any more) or is of another class.</summary>
    public static LuaException NullObject() => new(LuaHelper.NullObjectMessage);

    /// <summary>The living object of a class behind an argument.</summary>
    public static T Object<T>(nint L, int index) where T : class => Living<T>(LuaObjectTranslator.GetObject(L, index));

    /// <summary>As <see cref="Object"/>, but the error tells what is no object at all from an object of another class.</summary>
    public static T Bound<T>(nint L, int index, [CallerMemberName] string member = "") where T : class
    {
        if (!LuaHelper.TryGetObject(LuaNativeApi.lua_touserdata(L, index), out object? found))
            throw new LuaException("Lua traceback:");
        return found is null or T ? Living<T>(found) : throw Misfit<T>(found, index, member);
    }

    /// <summary>The object behind an argument, living or not; none for nil.</summary>
    /// <param name="member">What scripts call.</param>
    public static T? Given<T>(nint L, int index, [CallerMemberName] string member = "") where T : class
    {
        object? found = IsAbsent(L, index) ? null : LuaObjectTranslator.GetObject(L, index);
        return found is null or T ? (T?)found : throw Misfit<T>(found, index, member);
    }

    /// <summary>A text that can't be missing, such as a path.</summary>
    public static string Text(nint L, int index)
        => LuaNativeApi.ToString(L, index) ?? throw new LuaException($"argument {index} must be a string");

    /// <summary>A number that an enumeration takes.</summary>
    public static int Enumeration<T>(nint L, int index) where T : struct, Enum
    {
        int number = LuaNativeApi.lua_tointeger(L, index);
        return EnumerationValues.Of<T>().Contain(number) ? number : throw new LuaException($"{typeof(T).Name} has no value {number}");
    }

    /// <summary>Raises a Lua error with exactly this message unless an argument is right.</summary>
    public static void Check([DoesNotReturnIf(false)] bool isRight, string message)
    {
        if (!isRight)
            throw new LuaException(message) { IsPlain = true };
    }

    public static LuaException NoneFits(string member) => new($"{member}: no form of it takes these arguments");

    /// <summary>Nil, or not passed at all.</summary>
    public static bool IsAbsent(nint L, int index) => LuaNativeApi.lua_type(L, index) <= LuaTypes.Nil;

    public static bool IsNumber(nint L, int index) => LuaNativeApi.lua_type(L, index) == LuaTypes.Number;

    /// <summary>The value in the userdata at index 1, which a member may change.</summary>
    public static ref T Boxed<T>(nint L) where T : struct
    {
        object? target = LuaObjectTranslator.GetObject(L, 1);
        if (target is not T)
            throw NullObject();
        return ref Unsafe.Unbox<T>(target);
    }

    /// <summary>The value in a userdata; nil stands for the one whose numbers are all 0.</summary>
    public static T Value<T>(nint L, int index, [CallerMemberName] string member = "") where T : struct
    {
        object? found = IsAbsent(L, index) ? null : LuaObjectTranslator.GetObject(L, index);
        return found is null ? default : found is T value ? value : throw Misfit<T>(found, index, member);
    }

    /// <summary>64-bit numbers travel as texts of 8 bytes, since Lua's numbers can't hold them all; a plain number is fine too.</summary>
    public static long Long(nint L, int index)
    {
        if (!IsNumber(L, index))
            return (long)UInt64Codec.FromBytes(LuaNativeApi.ToBytes(L, index) ?? throw new LuaException($"argument {index}: 8 bytes expected"));
        double number = LuaNativeApi.lua_tonumber(L, index);
        return number >= 1UL << 63 ? (long)(ulong)number : (long)number; // the same bits serve both kinds of numbers
    }

    /// <summary>Bytes come as a text or as a <see cref="ByteArray"/>.</summary>
    public static byte[]? Bytes(nint L, int index)
        => LuaNativeApi.lua_type(L, index) == LuaTypes.Userdata
            ? (LuaObjectTranslator.GetObject(L, index) as ByteArray)?.Bytes
            : LuaNativeApi.ToBytes(L, index);

    public static void PushLong(nint L, ulong value) => LuaNativeApi.lua_pushlstring(L, UInt64Codec.ToBytes(value));

    public static void PushBytes(nint L, ReadOnlySpan<byte> bytes) => LuaNativeApi.lua_pushlstring(L, bytes);

    public static void PushBytes(nint L, byte[]? bytes)
    {
        if (bytes is null)
            LuaNativeApi.lua_pushnil(L);
        else
            LuaNativeApi.lua_pushlstring(L, bytes);
    }

    /// <summary>The elements of a table, each read at the top of the stack; none for anything but a table.</summary>
    public static T[] List<T>(nint L, int index, Func<nint, T> read)
    {
        if (!LuaNativeApi.IsTable(L, index))
            return [];
        T[] list = new T[LuaNativeApi.TableLength(L, index)];
        for (int i = 0; i < list.Length; i++)
        {
            LuaNativeApi.lua_rawgeti(L, index, i + 1);
            list[i] = read(L);
            LuaNativeApi.Pop(L, 1);
        }
        return list;
    }

    /// <summary>All arguments from an index on, or the elements of a table in their place. Each is read at the top of the stack.</summary>
    public static T[] Rest<T>(nint L, int index, Func<nint, T> read)
    {
        int count = LuaNativeApi.lua_gettop(L) - index + 1;
        if (count == 1 && LuaTable.IsList(L, index))
            return List(L, index, read);
        T[] rest = new T[Math.Max(count, 0)];
        for (int i = 0; i < rest.Length; i++)
        {
            LuaNativeApi.lua_pushvalue(L, index + i);
            rest[i] = read(L);
            LuaNativeApi.Pop(L, 1);
        }
        return rest;
    }

    public static nint WithNumber(nint L, int index, [CallerMemberName] string member = "")
        => LuaNativeApi.lua_isnumber(L, index) ? L : throw Misfit("a number", L, index, member);

    public static nint WithText(nint L, int index, [CallerMemberName] string member = "")
        => LuaNativeApi.lua_isstring(L, index) || IsAbsent(L, index) ? L : throw Misfit("a string", L, index, member);

    public static nint WithTable(nint L, int index, [CallerMemberName] string member = "")
        => LuaNativeApi.IsTable(L, index) || IsAbsent(L, index) ? L : throw Misfit("a table", L, index, member);

    public static nint WithFunction(nint L, int index, [CallerMemberName] string member = "")
        => LuaNativeApi.IsFunction(L, index) || IsAbsent(L, index) ? L : throw Misfit("a function", L, index, member);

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

    private static LuaException Misfit<T>(object found, int index, string member) => Misfit(typeof(T).Name, found.GetType().Name, index, member);

    private static LuaException Misfit(string expected, string found, int index, string member)
        => new($"{member} {(index > 0 ? $"#{index}" : "list item")} must be {expected}, got {found}");

    private static T Living<T>(object? found) where T : class
        => found is T target && (target is not EngineObject engineObject || engineObject.Exists()) ? target : throw NullObject();

    private static LuaException Misfit(string expected, nint L, int index, string member)
        => Misfit(expected, LuaNativeApi.TypeNameAt(L, index), index, member);

    private static LuaException Missing(string problem) => new($"{ArgumentErrorAttribute.Traceback} {problem}");
}
