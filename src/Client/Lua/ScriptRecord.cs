namespace Client.Lua;

/// <summary>A type whose values scripts see as tables of their own making, such as vectors. The build writes the list of these types.</summary>
internal sealed partial class ScriptRecord
{
    /// <summary>For each type the global function of the scripts that makes such a table, then the fields. The native host keeps them.</summary>
    public static readonly string[] Names = [.. Types.SelectMany(static type => (string[])[ConstructorOf(type), .. NumericType.Of(type)!.Parts])];

    public static readonly string[] Fields = [.. Types.SelectMany(static type => NumericType.Of(type)!.Parts).Distinct()];

    private static readonly Dictionary<Type, ScriptRecord> All = Types.ToDictionary(static type => type, static type => new ScriptRecord(type));

    private ScriptRecord(Type type) => (Index, Size) = (Array.IndexOf(Names, ConstructorOf(type)), NumericType.Of(type)!.Parts.Length);

    /// <summary>Where its names begin.</summary>
    public int Index { get; }

    /// <summary>The number of its fields.</summary>
    public int Size { get; }

    /// <summary>None when scripts see values of a type in another way.</summary>
    public static ScriptRecord? Find(Type type) => All.GetValueOrDefault(type);

    private static string ConstructorOf(Type type) => $"_{type.Name}Ctor_";

    /// <summary>The record of a type, at hand for each call.</summary>
    public static class Of<T>
    {
        public static readonly ScriptRecord Type = All[typeof(T)];
    }
}
