namespace Client.Data.Mall;

/// <summary>A page of the shop's catalogue.</summary>
[ForScripts]
public sealed class VXMallCatalog
{
    public string? Name;
    public List<VXMallCatalogItem> ItemList = [];
}
