namespace HLVEngine.Patcher;

/// <summary>The patcher's words: a line "key=text" for each, in which "\n" begins a new line. A text that is missing shows as its key.</summary>
internal sealed class PatcherTexts(string table)
{
    private readonly Dictionary<string, string> _texts = table.TrimStart('\uFEFF').Split('\n')
        .Select(line => line.Trim().Split('=', 2)).Where(parts => parts.Length == 2)
        .GroupBy(parts => parts[0]).ToDictionary(group => group.Key, group => group.Last()[1].Replace("\\n", "\n", StringComparison.Ordinal));

    public string this[string key] => _texts.GetValueOrDefault(key, key);
}
