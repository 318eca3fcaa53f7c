using System.Diagnostics;
using System.Reflection;

namespace Client.Lua;

/// <remarks>Where C# stumbles over a nil that a script has passed, the script hears which argument that was and not how C# works inside.</remarks>
internal static unsafe partial class LuaErrors
{
    /// <summary>Names the argument; none when there was no nil, so that C# itself is at fault.</summary>
    private static string? DescribeNil(nint L, Exception error)
    {
        if (error is not (NullReferenceException or ArgumentNullException))
            return null;
        StackFrame[] frames = new StackTrace(error).GetFrames();
        int outermost = Array.FindLastIndex(frames, static frame => frame.GetMethod()?.DeclaringType != typeof(LuaErrors));
        if (outermost < 0 || frames[outermost].GetMethod() is not { } called)
            return null;
        int count = LuaNativeApi.lua_gettop(L), nil = 1;
        while (nil <= count && !LuaNativeApi.IsNil(L, nil))
            nil++;
        bool isPassed = nil <= count || (outermost > 0 && frames[outermost - 1].GetMethod() is { } member && CountArguments(member) > count);
        return isPassed ? $"{called.Name} #{nil} must not be nil" : null;
    }

    private static int CountArguments(MethodBase member) => member.GetParameters().Length + (member.IsStatic ? 0 : 1);
}
