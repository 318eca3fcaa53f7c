namespace Bindings.Generator;

/// <summary>Conditions that tell whether an argument is meant for a parameter; they pick one of several methods of a name.</summary>
/// <param name="Exact">True for values of just this kind.</param>
/// <param name="Loose">True for all values that can be converted.</param>
/// <param name="Rank">Where two kinds are exact for one value, the lower rank is meant.</param>
/// <param name="IsTable">
/// Does for the exact test where no other method takes a table in this place, since a look into tables is slow.
/// </param>
internal sealed record ArgumentTest(string Exact, string Loose, int Rank, string? IsTable = null)
{
    /// <summary>The same for an argument that may be missing.</summary>
    public ArgumentTest OrAbsent(string index)
    {
        string isAbsent = $"LuaArgument.IsAbsent(L, {index})";
        return new($"({isAbsent} || {Exact})", $"({isAbsent} || {Loose})", Rank, IsTable is null ? null : $"({isAbsent} || {IsTable})");
    }
}
