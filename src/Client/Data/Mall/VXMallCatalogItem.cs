namespace Client.Data.Mall;

/// <summary>An entry on a page of the shop's catalogue.</summary>
[ForScripts]
public sealed class VXMallCatalogItem
{
    /// <summary>The id of the shop item.</summary>
    public int ID;
    public bool ShowModel;

    /// <summary>The template of the shop item; 0 when there is no such item.</summary>
    public int ItemTID;
}
