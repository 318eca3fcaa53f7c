namespace Bindings.Generator;

/// <summary>One way to call a member from a script.</summary>
internal sealed class MethodCall
{
    /// <summary>The method, as a programmer would name it.</summary>
    public string Signature { get; set; } = "";

    /// <summary>Statements that read the arguments, call the method and return its results.</summary>
    public string Body { get; set; } = "";

    /// <summary>The stack index of the last argument.</summary>
    public int Last { get; set; }

    /// <summary>The stack index of the last argument that has to be passed.</summary>
    public int Required { get; set; }

    /// <summary>Whether any number of arguments may follow.</summary>
    public bool IsOpenEnded { get; set; }

    public List<ArgumentTest> Tests { get; } = [];

    public int Rank => Tests.Sum(test => test.Rank);

    /// <summary>True unless arguments are missing or left over.</summary>
    public string FitsCount => IsOpenEnded ? $"count >= {Required}" : Required == Last ? $"count == {Last}" : $"count >= {Required} && count <= {Last}";

    /// <summary>True for arguments of just the right kinds.</summary>
    public string Exact(IEnumerable<MethodCall> all)
        => Join(Tests.Select((test, index) => test.IsTable is { } isTable && !all.Any(other => other != this && other.TakesTableAt(index)) ? isTable : test.Exact));

    /// <summary>True for arguments that can be converted. Missing ones count as nil.</summary>
    public string Loose() => Join(Tests.Select(test => test.Loose));

    private bool TakesTableAt(int index) => index < Tests.Count && Tests[index].IsTable is not null;

    private static string Join(IEnumerable<string> conditions) => string.Join(" && ", conditions.DefaultIfEmpty("true"));
}
