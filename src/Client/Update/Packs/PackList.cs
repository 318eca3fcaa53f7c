using System.Xml;
using System.Xml.Linq;
using Client.Settings;
using Client.Update.Downloads;

namespace Client.Update.Packs;

/// <summary>Reads the list of packs that comes with the resources.</summary>
internal static class PackList
{
    private static readonly string ListFile = Path.Join("res_base", "expansion_pack_info.xml");

    /// <summary>The packs in their order; none when the list is missing or damaged (logged).</summary>
    /// <param name="urlRoot">Stands before each pack's address.</param>
    public static List<ExpansionPackInfo>? Read(string urlRoot)
    {
        if (StreamingAssetHelper.ReadXml(ListFile) is not { } root)
            return null;
        List<ExpansionPackInfo> packs = [];
        foreach (XElement element in root.Elements())
        {
            string? id = Attribute("id"), name = Attribute("name"), url = Attribute("url"), md5 = Attribute("md5")?.ToLowerInvariant();
            if (id is not null && name is not null && url is not null && md5 is not null && IsSound(new(id, name, urlRoot + url, md5)))
                packs.Add(new(id, name, urlRoot + url, md5));
            else
                Log.Warning($"{ListFile} has a pack that can't be used: {element}");

            string? Attribute(string attribute) => element.Attribute(attribute)?.Value;
        }
        return packs;
    }

    /// <summary>Whether a pack's names stay inside the folders that its files go to, and the file of records can hold them.</summary>
    public static bool IsSound(ExpansionPackInfo pack)
        => pack.id is not ("" or "." or "..")
            && pack.id.IndexOfAny(['/', '\\', ':']) < 0
            && pack.id.All(XmlConvert.IsXmlChar)
            && Downloader.IsDigest(pack.md5);
}
