using System.Text;

namespace Client.Data;

/// <summary>Reads settings from a file of sections with lines "key = value". Any thread; one file at a time.</summary>
public sealed class IniFileReader : WorldSystem<IniFileReader>
{
    private readonly Lock _lock = new();
    private readonly Dictionary<string, Dictionary<string, string>> _sections = [];
    private string _encodingName = "GBK";
    private string? _path;
    private DateTime _lastWriteTime;

    /// <summary>Reads a file, unless it is the one read last, in the same encoding, and hasn't changed since.</summary>
    /// <param name="path">Where there is no file, the old values stay.</param>
    /// <param name="encodingName">Counts for later files too.</param>
    public IniFileReader Open(string path, string? encodingName = null)
    {
        lock (_lock)
        {
            string oldEncoding = _encodingName;
            if (!string.IsNullOrEmpty(encodingName))
                _encodingName = encodingName;
            if (!File.Exists(path))
                return this;
            if (path != _path || _encodingName != oldEncoding)
                _lastWriteTime = default; // two files can be equally old
            _path = path;
            Reload(path);
            return this;
        }
    }

    /// <summary>An empty text when the section or the key is missing.</summary>
    public string GetValue(string section, string key)
    {
        lock (_lock)
            return _sections.GetValueOrDefault(section)?.GetValueOrDefault(key) ?? "";
    }

    /// <summary>Changes a value in memory; the file stays as it is.</summary>
    public void SetValue(string section, string key, string value)
    {
        lock (_lock)
            _sections.GetOrMake(section)[key] = value;
    }

    private void Reload(string path)
    {
        try
        {
            for (DateTime time; (time = File.GetLastWriteTimeUtc(path)) != _lastWriteTime;) // again if it changes meanwhile
            {
                _lastWriteTime = time;
                Encoding encoding = CodePagesEncodingProvider.Instance.GetEncoding(_encodingName)
                    ?? Encoding.GetEncoding(_encodingName);
                using StreamReader reader = new(path, encoding);
                Parse(reader);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or ArgumentException)
        {
            Log.Warning($"{path} can't be read to its end: {error}");
        }
    }

    /// <remarks>A section counts once it is complete. Lines before the first header belong to the first section.</remarks>
    private void Parse(TextReader reader)
    {
        _sections.Clear();
        string? section = null;
        Dictionary<string, string> values = [];
        while (reader.ReadLine() is { } rawLine)
        {
            string line = rawLine.Trim();
            if (line.Length == 0 || line[0] is '#' or ';')
                continue;
            if (line[0] != '[')
            {
                int equals = IndexOf(line, '=');
                values[line[..equals].TrimEnd()] = line[(equals + 1)..].TrimStart();
                continue;
            }
            string next = line[1..IndexOf(line, ']')].Trim();
            if (section is not null)
            {
                _sections[section] = values;
                values = [];
            }
            section = next;
        }
        if (section is not null)
            _sections[section] = values;
    }

    private static int IndexOf(string line, char mark)
    {
        int index = line.IndexOf(mark);
        return index >= 0 ? index : throw new FormatException($"\"{line}\" has no \"{mark}\"");
    }
}
