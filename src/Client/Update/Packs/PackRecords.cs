using System.Text;
using System.Xml;
using System.Xml.Linq;
using Client.Core;
using Engine.Assets;

namespace Client.Update.Packs;

/// <summary>The file that remembers from one run to the next which packs are here.</summary>
internal sealed class PackRecords(string path)
{
    private readonly Lock _writing = new();

    /// <summary>Damaged records are left out (logged), and so are all when the file is.</summary>
    public Dictionary<string, PackRecordState> Load()
    {
        Dictionary<string, PackRecordState> records = [];
        if (!File.Exists(path))
            return records;
        try
        {
            foreach (XElement item in SafeXml.Parse(File.ReadAllText(path)).Elements())
            {
                if (item.Attribute("id") is { } id
                    && int.TryParse(item.Attribute("state")?.Value, out int state)
                    && Enum.IsDefined((PackRecordState)state))
                    records[id.Value] = (PackRecordState)state;
                else
                    Log.Warning($"{path} has a damaged record: {item}");
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or XmlException)
        {
            Log.Warning($"{path} can't be read, so no expansion pack counts as downloaded: {error.Message}");
        }
        return records;
    }

    /// <param name="read">Gets the records as they are once it is this call's turn, so that an older state never replaces a newer one.</param>
    /// <returns>False when the file can't be written.</returns>
    public bool Save(Func<KeyValuePair<string, PackRecordState>[]> read)
    {
        lock (_writing)
        {
            XElement root = new("expansion_pack_record", read().Select(static record
                => new XElement("item", new XAttribute("id", record.Key), new XAttribute("state", (int)record.Value))));
            return Guard.TryOnDisk($"{path} can't be written", () => SafeFile.Write(path, Encoding.UTF8.GetBytes(root.ToString())));
        }
    }
}
