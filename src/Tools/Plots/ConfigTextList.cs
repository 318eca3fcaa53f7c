namespace Tools.Plots;

/// <summary>A row of a sheet as texts, in the order of its columns.</summary>
public sealed class ConfigTextList
{
    private readonly List<ConfigTextPair> _cells = [];

    public void Add(string name, string value) => _cells.Add(new(name, value));

    /// <summary>The first cell of a column; empty when there is none.</summary>
    public string Get(string name) => _cells.Find(cell => cell.name == name).value ?? "";
}
