namespace Client.Skills.Acts.Events;

/// <summary>A material for one renderer of a model, both by name.</summary>
public sealed class ChangeMaterialData
{
    public string Render = "";
    public string Material = "";
}
