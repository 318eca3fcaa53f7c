namespace Client.Lua;

/// <summary>Engine objects that own script functions: whoever holds one needn't think of its release.</summary>
public static class LuaFunctionOwners
{
    private static readonly Dictionary<EngineObject, List<LuaReference>> Held = new(ReferenceComparer.Instance);

    /// <summary>Functions behind the delegates in an object's members.</summary>
    private static readonly Dictionary<EngineObject, List<(string Member, LuaFunctionRef Function)>> Delegates = new(ReferenceComparer.Instance);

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

    /// <summary>Reads a function for a delegate in a member of its owner. The one before goes now, the last one with the owner.</summary>
    public static LuaFunctionRef? Replace(nint L, int index, EngineObject owner, string member)
    {
        List<(string Member, LuaFunctionRef)> delegates = DelegatesOf(owner);
        int old = delegates.FindIndex(entry => entry.Member == member);
        LuaFunctionRef? function = Add(L, index, owner, member); // first: it may be the old one
        if (old >= 0)
            LetGo(delegates, old);
        return function;
    }

    /// <summary>Reads a function that will listen to an event of its owner, and goes with it at the latest.</summary>
    public static LuaFunctionRef? Add(nint L, int index, EngineObject owner, string member)
    {
        if (LuaFunctionRef.Share(L, index) is not { } function)
            return null;
        function.Keep();
        DelegatesOf(owner).Add((member, function));
        return function;
    }

    /// <summary>Reads a function that will no longer listen to an event of its owner.</summary>
    public static LuaFunctionRef? Remove(nint L, int index, EngineObject owner, string member)
    {
        LuaFunctionRef? function = LuaFunctionRef.Share(L, index);
        List<(string, LuaFunctionRef?)> delegates = DelegatesOf(owner)!;
        if (delegates.IndexOf((member, function)) is >= 0 and int found)
            LetGo(delegates!, found);
        return function;
    }

    private static List<(string Member, LuaFunctionRef Function)> DelegatesOf(EngineObject owner) => Delegates.GetOrMake(owner);

    private static void LetGo(List<(string, LuaFunctionRef Function)> delegates, int index)
    {
        LuaFunctionRef function = delegates[index].Function;
        delegates.RemoveAt(index);
        function.LetGo();
    }

    private static void ReleaseAll(EngineObject owner)
    {
        if (Delegates.Remove(owner, out List<(string, LuaFunctionRef Function)>? delegates))
            delegates.ForEach(static entry => entry.Function.LetGo());
        if (Held.Remove(owner, out List<LuaReference>? functions))
            functions.ForEach(function => function.Release());
    }
}
