namespace Client.Lua;

/// <summary>A script function that the system keeps for calling it back.</summary>
public sealed class LuaFunctionRef : LuaReference
{
    /// <summary>Functions behind delegates, by their address.</summary>
    private static readonly Dictionary<nint, WeakReference<LuaFunctionRef>> Shared = [];

    private static int _mostShared = 64;

    private int _holders; // of one behind delegates; below 0: some don't tell when they let go

    private LuaFunctionRef(nint L) : base(L) { }

    /// <summary>Keeps the function at a stack index; any other value gives no holder.</summary>
    public static LuaFunctionRef? FromArgument(nint L, int index)
    {
        if (!LuaNativeApi.IsFunction(L, index))
            return null;
        LuaNativeApi.lua_pushvalue(L, index);
        return new(L);
    }

    /// <summary>As <see cref="FromArgument"/>, for a delegate: the same function gives the same holder, so a script takes it back by passing it again.</summary>
    /// <remarks>
    /// Several delegates may share it. It is released when the last of them is gone, or by the garbage collector where one has no owner
    /// that tells. Owners are the engine objects that <see cref="LuaFunctionOwners"/> knows, and calls to come, see <see cref="ForLastCall"/>.
    /// </remarks>
    public static LuaFunctionRef? ForDelegate(nint L, int index)
    {
        LuaFunctionRef? function = Share(L, index);
        function?._holders = int.MinValue / 2;
        return function;
    }

    /// <summary>A delegate that calls the function at a stack index once; equal functions give equal delegates.</summary>
    /// <param name="L">The Lua thread.</param>
    /// <param name="index">The stack index.</param>
    /// <param name="isToCome">Whether somebody will make the call; else the delegate is there to be compared.</param>
    public static Action ForLastCall(nint L, int index, bool isToCome)
    {
        LuaFunctionRef function = Share(L, index) ?? throw LuaArgument.Wrong($"argument {index} must be a function");
        if (isToCome)
            function.Keep();
        return function.CallLast;
    }

    internal static LuaFunctionRef? Share(nint L, int index)
    {
        if (!LuaNativeApi.IsFunction(L, index))
            return null;
        nint address = LuaNativeApi.lua_topointer(L, index);
        if (Shared.TryGetValue(address, out WeakReference<LuaFunctionRef>? entry) && entry.TryGetTarget(out LuaFunctionRef? known) && known.IsAlive)
            return known;
        if (Shared.Count >= _mostShared)
            ForgetLost();
        LuaFunctionRef function = FromArgument(L, index)!;
        Shared[address] = new(function);
        return function;
    }

    /// <summary>Pushes the function; its arguments go on top. False when its scripts have ended.</summary>
    public bool Begin(out nint L) => TryPush(out _, out L);

    /// <summary>Calls the function below its arguments on the stack. An error is logged and leaves no results.</summary>
    public static bool Run(nint L, int arguments, int results)
    {
        if (LuaStateHolder.state!.PCall(arguments, results))
            return true;
        LuaNativeApi.Pop(L, 1);
        return false;
    }

    internal void Keep() => _holders++;

    internal void LetGo()
    {
        if (--_holders == 0)
            Release();
    }

    private void CallLast()
    {
        Call();
        LetGo();
    }

    private static void ForgetLost()
    {
        foreach ((nint address, WeakReference<LuaFunctionRef> entry) in Shared)
        {
            if (!entry.TryGetTarget(out LuaFunctionRef? function) || !function.IsAlive)
                Shared.Remove(address);
        }
        _mostShared = Math.Max(64, 2 * Shared.Count);
    }
}
