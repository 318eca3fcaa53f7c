using System.Xml.Linq;
using Client.Core;
using Client.Core.Files;

namespace Client.Data.Mall;

/// <summary>The shop's items and its catalogue, for the scripts.</summary>
[ForScripts]
public class VXMall
{
    private const string FilePath = "Configs/malldata.xml";

    private readonly OrderedDictionary<int, VXMallItem> _items = []; // by id, in the order of the file
    private readonly List<VXMallCatalog> _catalogs = [];

    public static VXMall Create() => new();

    public virtual bool Init() => LoadMallData();

    /// <summary>Reads the shop's file. Loaded again, the items are replaced and the pages added once more.</summary>
    /// <exception cref="IOException">The file can't be read.</exception>
    /// <exception cref="FormatException">It holds a malformed value; what came before it stays.</exception>
    public bool LoadMallData()
    {
        _items.Clear();
        foreach (XElement part in SafeXml.Parse(NativeFileReader.ReadAllText(FilePath)).Elements())
        {
            if (part.Name == "item_list")
            {
                foreach (XElement item in part.Elements())
                    Add(MallFile.ReadItem(item));
            }
            else if (part.Name == "mall_tree")
                _catalogs.AddRange(part.Elements().Select(MallFile.ReadPage));
        }
        foreach (VXMallCatalogItem entry in _catalogs.SelectMany(page => page.ItemList))
            entry.ItemTID = GetItem(entry.ID)?.TemplID ?? 0;
        return true;
    }

    public VXMallItem? GetItem(int id) => _items.TryGetValue(id, out VXMallItem? item) ? item : null;

    /// <summary>The first item in the file that sells a template.</summary>
    public VXMallItem? FindItemByTid(int templateId) => _items.Values.FirstOrDefault(item => item.TemplID == templateId);

    public List<VXMallCatalog> GetCatalogList() => _catalogs;

    private void Add(VXMallItem item)
    {
        if (!_items.TryAdd(item.ID, item))
            Log.Info($"Failed to add duplicate mall item, ID: {item.ID}");
    }
}
