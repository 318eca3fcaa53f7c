namespace Tools.TouchTest;

/// <summary>What a model does when somebody touches it.</summary>
public sealed class TouchAnimRecord
{
    public int id;
    public string modelName = "";

    /// <summary>The act for each part that can be touched; empty for none.</summary>
    public OrderedDictionary<string, string> partActs = [];

    /// <summary>The acts as they were read or saved last; none before it has a row in the sheet.</summary>
    internal OrderedDictionary<string, string>? savedActs;
}
