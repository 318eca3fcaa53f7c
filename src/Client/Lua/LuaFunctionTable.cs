namespace Client.Lua;

/// <summary>Functions for scripts in a global table such as "GameUtil". Each is looked up at its first call, so that a start costs little.</summary>
public sealed unsafe class LuaFunctionTable
{
    private static readonly List<LuaFunctionTable> Known = [];

    private readonly string _name;
    private readonly delegate*<int, nint> _functionAt;
    private readonly int _number;

    /// <param name="name">The global name.</param>
    /// <param name="functionAt">Gives the address of a function, a <c>static int (nint L)</c>, by its place among the names.</param>
    public LuaFunctionTable(string name, delegate*<int, nint> functionAt)
    {
        _name = name;
        _functionAt = functionAt;
        Known.Add(this);
        _number = -Known.Count; // the numbers from 0 on belong to the bound classes
    }

    /// <summary>Puts the functions into the global table, which is made if there is none; its other fields stay.</summary>
    /// <param name="L">The Lua thread.</param>
    /// <param name="names">Each ends with a zero byte, and an empty one ends the list. They lie in the program itself.</param>
    public void Register(nint L, ReadOnlySpan<byte> names)
    {
        LuaNativeApi.GetGlobal(L, _name);
        if (!LuaNativeApi.IsTable(L, -1))
        {
            LuaNativeApi.Pop(L, 1);
            LuaNativeApi.NewTable(L);
        }
        fixed (byte* start = names)
            LuaErrors.Check(L, LuaNativeApi.SetMembers(L, start, _number));
        LuaNativeApi.SetGlobal(L, _name);
    }

    /// <summary>The address of a function by the numbers that the native host has.</summary>
    internal static nint FunctionAt(int table, int function) => Known[-table - 1]._functionAt(function);
}
