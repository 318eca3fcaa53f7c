namespace Tools.TouchTest;

/// <summary>What a model does when somebody touches it.</summary>
public sealed class TouchAnimRecord
{
    public int id;
    public string modelName = "";

    /// <summary>The act for each part that can be touched; empty for none.</summary>
    public OrderedDictionary<string, string> partActs = [];

    /// <summary>Its row in the sheet; -1 before it has one.</summary>
    internal int row = -1;
}
