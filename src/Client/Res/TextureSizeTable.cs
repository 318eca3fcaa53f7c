using System.Text.Json;

namespace Client.Res;

/// <summary>Texture sizes by resource id. It is stored as one JSON text for each.</summary>
public sealed class TextureSizeTable : IStoredForm
{
    [NotSaved]
    public SortedDictionary<int, TextureSizeData> table = [];

    public List<string> jsonStrList = [];

    /// <summary>Renews the stored form; called before the table is saved.</summary>
    public void ToStoredForm()
        => jsonStrList = [.. table.Values.Select(data => $$$"""{"resId":{{{data.resId}}},"size":{"x":{{{data.size.X}}},"y":{{{data.size.Y}}}}}""")];

    /// <summary>Renews the table; called after it has been loaded.</summary>
    /// <exception cref="JsonException">A text is damaged.</exception>
    public void FromStoredForm()
    {
        table.Clear();
        foreach (string text in jsonStrList)
        {
            using JsonDocument document = JsonDocument.Parse(text);
            JsonElement root = document.RootElement, size = root.GetProperty("size");
            int id = root.GetProperty("resId").GetInt32();
            table[id] = new() { resId = id, size = new(size.GetProperty("x").GetSingle(), size.GetProperty("y").GetSingle()) };
        }
    }
}
