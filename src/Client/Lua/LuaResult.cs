namespace Client.Lua;

/// <summary>Gives back the results of a function that a script has called: <c>return LuaResult.Give(L, isFound, name);</c>.</summary>
public static class LuaResult
{
    public static int Give(nint L, params ReadOnlySpan<ScriptValue> results)
    {
        ScriptValue.Push(L, results);
        return results.Length;
    }
}
