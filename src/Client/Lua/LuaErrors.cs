using System.Buffers;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Client.Lua;

/// <summary>The border between Lua and C#: no exception passes to Lua and no Lua error jumps over C#.</summary>
/// <remarks>
/// Scripts reach every C# function through <see cref="Run"/>, which answers an exception with a mark; the native host
/// then raises the error on its own side. In the other direction the host catches Lua's errors, and they become
/// exceptions here.
/// </remarks>
internal static unsafe partial class LuaErrors
{
    private const string Library = LuaNativeApi.Library;

    private const int RaiseText = -1;
    private const int RaiseKept = -2;
    private const int RaisePlain = -3;

    /// <summary>The exception that stands for the error value kept by the host, which is raised unchanged.</summary>
    private static LuaException? _kept;

    /// <summary>Told of an error that no script can catch; see <see cref="LuaNativeApi.lua_atpanic"/>.</summary>
    public static LuaCFunction? PanicHandler { get; set; }

    /// <summary>Tells the host how to call C#. Must precede the first state.</summary>
    public static void Init() => host_init(&Run, &Find);

    /// <summary>Ends the running operation with the error value on top of the stack, which is popped.</summary>
    [DoesNotReturn]
    public static void Throw(nint L)
    {
        if (host_is_called(L) == 0)
            PanicHandler?.Invoke(L);
        LuaException error = new(Describe(L));
        host_keep_error(L);
        _kept = error;
        throw error;
    }

    /// <summary>Throws if a protected call has failed and left its error value on top.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Check(nint L, int status)
    {
        if (status != 0)
            Throw(L);
    }

    [UnmanagedCallersOnly]
    private static int Run(nint L, delegate*<nint, int> function)
    {
        try
        {
            return function(L);
        }
        catch (Exception error)
        {
            return Answer(L, error);
        }
    }

    [UnmanagedCallersOnly]
    private static nint Find(int table, int member)
        => table < 0 ? LuaFunctionTable.FunctionAt(table, member) : LuaClassRegistrar.FunctionAt(table, member);

    private static int Answer(nint L, Exception error)
    {
        if (error == _kept)
        {
            _kept = null;
            return RaiseKept;
        }
        string text = error is LuaException ? error.Message : Explain(L, error);
        byte[] bytes = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(text.Length));
        fixed (byte* start = bytes)
            host_set_error(start, Encoding.UTF8.GetBytes(text, bytes));
        ArrayPool<byte>.Shared.Return(bytes);
        return error is LuaException { IsPlain: true } ? RaisePlain : RaiseText;
    }

    /// <summary>The error value on top of the stack as a text.</summary>
    public static string Describe(nint L) => LuaNativeApi.lua_type(L, -1) switch
    {
        LuaTypes.String => LuaNativeApi.ToString(L, -1)!,
        LuaTypes.Number => LuaNativeApi.lua_tonumber(L, -1).ToString(),
        _ => $"(error object is a {LuaNativeApi.TypeNameAt(L, -1)} value)",
    };

    [LibraryImport(Library)]
    private static partial void host_init(
        delegate* unmanaged<nint, delegate*<nint, int>, int> runner, delegate* unmanaged<int, int, nint> finder);

    [LibraryImport(Library)]
    private static partial void host_set_error(byte* text, nint length);

    [LibraryImport(Library)]
    private static partial void host_keep_error(nint L);

    [LibraryImport(Library), SuppressGCTransition]
    private static partial int host_is_called(nint L);

    /// <summary>What a script hears of an exception that wasn't meant for it. How C# works inside is for the log.</summary>
    private static string Explain(nint L, Exception error)
    {
        Log.Info($"C# couldn't do what a script has asked for: {error}");
        StackFrame[] frames = new StackTrace(error).GetFrames();
        int outermost = Array.FindLastIndex(frames, static frame => frame.GetMethod()?.DeclaringType != typeof(LuaErrors));
        string called = outermost < 0 ? "" : frames[outermost].GetMethod()?.Name ?? "";
        string? missing = error is NullReferenceException or ArgumentNullException ? DescribeMissing(L, called, outermost > 0 ? frames[outermost - 1].GetMethod() : null) : null;
        return missing ?? $"{called}: {(error is NullReferenceException ? "something that this needs isn't there" : $"{error.GetType()}: {error.Message}")}";
    }

    /// <summary>Names the argument; none when all are there, so that C# itself is at fault.</summary>
    /// <param name="L">The script's state.</param>
    /// <param name="called">What the script has called.</param>
    /// <param name="member">The method behind that, if it is known.</param>
    private static string? DescribeMissing(nint L, string called, MethodBase? member)
    {
        int count = LuaNativeApi.lua_gettop(L), nil = 1;
        while (nil <= count && !LuaNativeApi.IsNil(L, nil))
            nil++;
        if (nil > count && member?.Name == called && FindUnreadableText(L, member) is { } text)
            return $"{called} #{text} must be a string, got {LuaNativeApi.TypeNameAt(L, text)}";
        return nil <= count || (member is not null && CountArguments(member) > count) ? $"{called} #{nil} must not be nil" : null;
    }

    /// <summary>The place of an argument that isn't the text that it should be, and so counts as none.</summary>
    private static int? FindUnreadableText(nint L, MethodBase member)
    {
        int first = member.IsStatic ? 1 : 2;
        foreach (ParameterInfo parameter in member.GetParameters())
        {
            int index = first + parameter.Position;
            if (parameter.ParameterType == typeof(string) && !LuaArgument.IsAbsent(L, index) && !LuaNativeApi.lua_isstring(L, index))
                return index;
        }
        return null;
    }

    private static int CountArguments(MethodBase member) => member.GetParameters().Length + (member.IsStatic ? 0 : 1);
}
