using System.Text;
using System.Xml;
using System.Xml.Linq;
using Client.Core;
using Engine.Assets;

namespace Client.Update.Packs;

/// <summary>The file that remembers from one run to the next which packs are here.</summary>
/// <remarks>Other games may share it, so only what has changed goes into what it holds.</remarks>
internal sealed class PackRecords(string path)
{
    private readonly Lock _writing = new();
    private Dictionary<string, PackRecordState> _saved = []; // as this game knows them

    /// <summary>Damaged records are left out (logged), and so are all when the file is.</summary>
    public Dictionary<string, PackRecordState> Load()
    {
        _saved = Read() ?? [];
        return new(_saved);
    }

    /// <summary>Whether a pack is installed, also by another game.</summary>
    public bool IsInstalled(string id) => Read() is { } shared && IsInstalled(shared, id);

    /// <param name="read">Gets the records as they are once it is this call's turn, so that an older state never replaces a newer one.</param>
    /// <returns>False when the file can't be written.</returns>
    public bool Save(Func<KeyValuePair<string, PackRecordState>[]> read)
    {
        lock (_writing)
        {
            Dictionary<string, PackRecordState> records = new(read());
            return Guard.TryOnDisk($"{path} can't be written", () =>
            {
                SafeFile.Change(path, () => Merge(records));
                _saved = records;
            });
        }
    }

    private byte[] Merge(Dictionary<string, PackRecordState> records)
    {
        Dictionary<string, PackRecordState> shared = Read() ?? new(_saved);
        foreach (string lost in _saved.Keys.Except(records.Keys))
            shared.Remove(lost);
        foreach ((string id, PackRecordState state) in records.Except(_saved))
        {
            if (!IsInstalled(shared, id) || IsInstalled(_saved, id)) // what another game has installed meanwhile stays so, whatever comes here
                shared[id] = state;
        }
        XElement root = new("expansion_pack_record", shared.Select(static record
            => new XElement("item", new XAttribute("id", record.Key), new XAttribute("state", (int)record.Value))));
        return Encoding.UTF8.GetBytes(root.ToString());
    }

    private static bool IsInstalled(Dictionary<string, PackRecordState> records, string id)
        => records.TryGetValue(id, out PackRecordState state) && state == PackRecordState.Installed;

    /// <returns>None when there is no sound file.</returns>
    private Dictionary<string, PackRecordState>? Read()
    {
        try
        {
            if (SafeFile.Read(path) is not { } file)
                return null;
            using StreamReader text = new(new MemoryStream(file));
            Dictionary<string, PackRecordState> records = [];
            foreach (XElement item in SafeXml.Parse(text.ReadToEnd()).Elements())
            {
                if (item.Attribute("id") is { } id
                    && int.TryParse(item.Attribute("state")?.Value, out int state)
                    && Enum.IsDefined((PackRecordState)state))
                    records[id.Value] = (PackRecordState)state;
                else
                    Log.Warning($"{path} has a damaged record: {item}");
            }
            return records;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or XmlException)
        {
            Log.Warning($"{path} can't be read, so no expansion pack counts as downloaded: {error.Message}");
            return null;
        }
    }
}
