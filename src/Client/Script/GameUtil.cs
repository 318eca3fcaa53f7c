using Client.Lua;

namespace Client.Script;

/// <summary>The script table "GameUtil": the client's services, as functions for scripts.</summary>
/// <remarks>
/// A function is a static method marked <see cref="ScriptFunctionAttribute"/>, in a part of this class named after its topic.
/// What it throws reaches the script as a Lua error.
/// </remarks>
public static partial class GameUtil
{
    /// <summary>Whether the last two arguments are the same object; numbers, texts and booleans never are.</summary>
    [ScriptFunction]
    public static bool Equals(nint L)
    {
        object? right = LuaObjectTranslator.GetObject(L, -1), left = LuaObjectTranslator.GetObject(L, -2);
        return ReferenceEquals(left, right) && left is not string; // short texts may be kept, and so be one object
    }
}
