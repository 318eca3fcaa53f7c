using System.Runtime.InteropServices;

namespace Client.Lua;

/// <summary>Makes the bound classes and enumerations visible to scripts. It is the one list of their names.</summary>
/// <remarks>
/// Each class N gets three globals: "mtN" holds its members, "mtpN" links the members of its children to them, and N is
/// the metatable of its objects and the way to its static members.
/// </remarks>
public static unsafe class LuaClassRegistrar
{
    /// <summary>Names of members that Lua itself looks for in the metatable of an object.</summary>
    private static readonly string[] Operators = ["__mul", "__eq"];

    private static readonly Dictionary<Type, string> NamesOfTypes = [];
    private static readonly Dictionary<string, BoundClassInfo> ByName = [];
    private static readonly List<BoundClassInfo> Classes = [];
    private static LuaClassSource? _source;

    /// <summary>Names the classes to bind. Must precede the first state.</summary>
    public static void Use(LuaClassSource source)
    {
        if (_source == source)
            return;
        _source = source;
        Classes.Clear();
        ByName.Clear();
        NamesOfTypes.Clear();
        byte* text = Start(source.Classes);
        while (*text != 0)
        {
            BoundClassInfo info = new(Next(ref text), Next(ref text), Next(ref text), (nint)text);
            Classes.Add(info);
            ByName.Add(info.Name, info);
            while (*text != 0)
                text += Length(text) + 1;
            text++;
        }
    }

    /// <summary>The C# class of a Lua name; none when the name isn't bound.</summary>
    public static Type? FindType(string name) => ByName.GetValueOrDefault(name)?.Type;

    /// <summary>The Lua name for objects of a C# class: its own, else that of the nearest bound ancestor; none without one.</summary>
    public static string NameOf(Type type)
    {
        if (NamesOfTypes.TryGetValue(type, out string? name))
            return name;
        Type? level = type;
        while (level is not null && ByName.GetValueOrDefault(level.Name)?.Type != level)
            level = level.BaseType;
        return NamesOfTypes[type] = level?.Name ?? "";
    }

    /// <summary>Builds the member table of every class, so that the order of the declarations is free, and the enumerations.</summary>
    public static void RegisterAllMembers(nint L)
    {
        for (int i = 0; i < Classes.Count; i++)
        {
            LuaNativeApi.NewTable(L);
            LuaErrors.Check(L, LuaNativeApi.SetMembers(L, (byte*)Classes[i].Members, i));
            LuaNativeApi.NewTable(L);
            LuaNativeApi.lua_pushvalue(L, -2);
            LuaNativeApi.lua_setfield(L, -2, "__index");
            LuaNativeApi.SetGlobal(L, "mtp" + Classes[i].Name);
            LuaNativeApi.SetGlobal(L, "mt" + Classes[i].Name);
        }
        RegisterEnumerations(L);
    }

    public static void DeclareAllClasses(nint L)
    {
        foreach (BoundClassInfo info in Classes)
            BeginClass(L, info.Name, info.Parent);
    }

    /// <summary>Makes the class table of a class whose members are registered. The parent's name may be empty.</summary>
    public static void BeginClass(nint L, string name, string parent)
    {
        LuaNativeApi.GetGlobal(L, "mt" + name);
        if (parent.Length > 0)
        {
            LuaNativeApi.GetGlobal(L, "mtp" + parent);
            LuaNativeApi.lua_setmetatable(L, -2);
        }
        LuaNativeApi.NewTable(L);
        ScriptValue.SetField(L, "name", name);
        LuaNativeApi.lua_pushstdcallcfunction(L, &LuaHelper.GcObject);
        LuaNativeApi.lua_setfield(L, -2, "__gc");
        foreach (string symbol in Operators)
        {
            LuaNativeApi.PushString(L, symbol);
            LuaNativeApi.lua_rawget(L, -3);
            if (LuaNativeApi.IsNil(L, -1))
                LuaNativeApi.Pop(L, 1);
            else
                LuaNativeApi.lua_setfield(L, -2, symbol);
        }
        LuaNativeApi.NewTable(L);

        LuaNativeApi.GetGlobal(L, "createcstable");
        LuaNativeApi.lua_pushvalue(L, -4);
        LuaNativeApi.lua_pushvalue(L, -4);
        LuaNativeApi.lua_pushvalue(L, -4);
        if (LuaNativeApi.lua_pcall(L, 3, 0, 0) != 0)
        {
            Log.Error($"class {name} has no indexers: {LuaNativeApi.ToString(L, -1)}");
            LuaNativeApi.Pop(L, 1);
        }
        LuaNativeApi.lua_setmetatable(L, -2);
        LuaNativeApi.SetGlobal(L, name);
        LuaNativeApi.Pop(L, 1);
    }

    internal static nint FunctionAt(int type, int member) => _source!.FunctionAt(type, member);

    private static void RegisterEnumerations(nint L)
    {
        if (_source is null)
            return;
        byte* text = Start(_source.Enumerations);
        while (*text != 0)
        {
            string name = Next(ref text);
            LuaNativeApi.NewTable(L);
            while (*text != 0)
            {
                LuaNativeApi.PushString(L, Next(ref text));
                LuaNativeApi.lua_pushnumber(L, long.Parse(Next(ref text)));
                LuaNativeApi.lua_rawset(L, -3);
            }
            text++;
            LuaNativeApi.SetGlobal(L, name);
        }
    }

    /// <summary>The data lies in the program itself and never moves.</summary>
    private static byte* Start(ReadOnlySpan<byte> data) => (byte*)System.Runtime.CompilerServices.Unsafe.AsPointer(ref MemoryMarshal.GetReference(data));

    private static string Next(ref byte* text)
    {
        string next = LuaNativeApi.PtrToString((nint)text);
        text += Length(text) + 1;
        return next;
    }

    private static int Length(byte* text) => MemoryMarshal.CreateReadOnlySpanFromNullTerminated(text).Length;
}
