namespace Client.Lua;

/// <summary>Engine objects that own script functions: whoever holds one needn't think of its release.</summary>
public static class LuaFunctionOwners
{
    private static readonly Dictionary<EngineObject, List<LuaReference>> Held = new(ReferenceComparer.Instance);

    static LuaFunctionOwners() => EngineObject.Gone += ReleaseAll;

    /// <summary>Puts a function into a field of its owner. The one before is released now, the last one with the owner.</summary>
    public static void Hold<T>(this EngineObject owner, ref T? field, T? function) where T : LuaReference
    {
        if (field == function)
            return;
        if (field is not null)
        {
            field.Release();
            if (Held.TryGetValue(owner, out List<LuaReference>? functions))
                functions.Remove(field);
        }
        field = function;
        if (function is null)
            return;
        if (!owner.Exists())
        {
            function.Release();
            return;
        }
        if (!Held.TryGetValue(owner, out List<LuaReference>? list))
            Held.Add(owner, list = new(1));
        list.Add(function);
    }

    /// <summary>Calls the function in a field of its owner for good. The field is free by then, so the call may fill it anew.</summary>
    /// <remarks>Nothing happens to it while there are no scripts.</remarks>
    public static void CallHeldOnce(this EngineObject owner, ref LuaFunctionRef? field, params ReadOnlySpan<ScriptValue> arguments)
    {
        if (LuaStateHolder.state is null || field is not { } function)
            return;
        field = null;
        if (Held.TryGetValue(owner, out List<LuaReference>? functions))
            functions.Remove(function);
        function.CallOnce(arguments);
    }

    private static void ReleaseAll(EngineObject owner)
    {
        if (Held.Remove(owner, out List<LuaReference>? functions))
            functions.ForEach(function => function.Release());
    }
}
