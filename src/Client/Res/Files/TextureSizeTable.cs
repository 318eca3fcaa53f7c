using System.Text.Json;
using Engine.Assets;

namespace Client.Res.Files;

/// <summary>Texture sizes by resource id. It is stored as one JSON text for each.</summary>
public sealed class TextureSizeTable : IStoredForm
{
    [NotSaved]
    public SortedDictionary<int, TextureSizeData> table = [];

    public List<string> jsonStrList = [];

    /// <summary>Renews the stored form; called before the table is saved.</summary>
    public void ToStoredForm()
        => jsonStrList = [.. table.Values.Select(data => RecordJson.Write(data))];

    /// <summary>Renews the table; called after it has been loaded.</summary>
    /// <exception cref="JsonException">A text is damaged.</exception>
    public void FromStoredForm()
    {
        table.Clear();
        foreach (string text in jsonStrList)
        {
            TextureSizeData data = RecordJson.Read<TextureSizeData>(text);
            table[data.resId] = data;
        }
    }
}
