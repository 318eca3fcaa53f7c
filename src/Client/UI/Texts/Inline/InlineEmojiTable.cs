using System.Globalization;

namespace Client.UI.Texts.Inline;

/// <summary>The emoji that inline texts know.</summary>
/// <remarks>
/// A line of the file has a name in braces, the key that stands in texts, something unused, then left edge, lower edge and
/// size of the square in the atlas, with tabs between them. The first line is a heading.
/// </remarks>
internal sealed class InlineEmojiTable
{
    private readonly Dictionary<string, InlineEmojiInfo> _emoji = [];
    private readonly Dictionary<string, InlineEmojiInfo>.AlternateLookup<ReadOnlySpan<char>> _byKey;
    private readonly Dictionary<int, string> _keysByLine = [];
    private readonly Dictionary<string, string> _keysByName = [];

    public InlineEmojiTable(string text, string file)
    {
        _byKey = _emoji.GetAlternateLookup<ReadOnlySpan<char>>();
        string[] lines = text.Split('\n');
        for (int i = 1; i < lines.Length; i++)
        {
            string line = lines[i].TrimEnd('\r');
            if (line.Length > 0 && !TryAdd(line, i))
                Log.Warning($"{file}: line {i + 1} is no emoji, or comes twice");
        }
    }

    public int Count => _emoji.Count;

    /// <param name="line">Counted from 0, the heading.</param>
    public string KeyOf(int line) => _keysByLine.GetValueOrDefault(line, "");

    /// <exception cref="KeyNotFoundException">No emoji has that name.</exception>
    public string KeyOf(string name)
        => _keysByName.TryGetValue(name, out string? key) ? key : throw new KeyNotFoundException($"no emoji is called \"{name}\"");

    /// <summary>The length of the key that begins with the bracket at a place of a text; 0 when none does.</summary>
    public int FindKey(string text, int start, out InlineEmojiInfo info)
    {
        int end = start + 1;
        while (end < text.Length && char.IsAsciiLetterOrDigit(text[end]))
            end++;
        info = default;
        return end < text.Length && text[end] == ']' && _byKey.TryGetValue(text.AsSpan(start..++end), out info) ? end - start : 0;
    }

    private static bool TryRead(string field, out float number)
        => float.TryParse(field, NumberStyles.Float, null, out number) && float.IsFinite(number);

    private bool TryAdd(string line, int index)
    {
        string[] fields = line.Split('\t');
        if (fields.Length < 6 || !TryRead(fields[3], out float x) || !TryRead(fields[4], out float y) || !TryRead(fields[5], out float size)
            || !_emoji.TryAdd(fields[1], new(x, y, size)))
            return false;
        _keysByLine[index] = fields[1];
        return _keysByName.TryAdd(fields[0].Replace("{", "").Replace("}", ""), fields[1]);
    }
}
