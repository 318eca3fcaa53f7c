using System.Diagnostics;
using System.Reflection;

namespace Client.Lua;

/// <remarks>Where C# stumbles over something missing that a script should have passed, the script hears which argument that was and not how C# works inside.</remarks>
internal static unsafe partial class LuaErrors
{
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
