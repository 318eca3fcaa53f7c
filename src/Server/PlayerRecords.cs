using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using Engine;
using Engine.Assets;

namespace GameServer;

/// <summary>One record for each player's name, kept in a file. Any thread.</summary>
/// <remarks>Where the file is damaged or can't be read, all start anew; it is kept beside the new one.</remarks>
internal sealed class PlayerRecords<T> where T : notnull
{
    private static readonly TimeSpan DiskPause = TimeSpan.FromSeconds(2);

    private readonly string _file;
    private readonly ConcurrentDictionary<string, T> _records;
    private volatile bool _hasChanged;
    private volatile bool _isWaitingForDisk;

    /// <param name="file">Is made when the first record is.</param>
    /// <param name="isSound">Whether a record can be what was written once.</param>
    public PlayerRecords(string file, Predicate<T> isSound)
    {
        _file = file;
        _records = new(Read(isSound), StringComparer.OrdinalIgnoreCase);
    }

    public bool TryGet(string name, [MaybeNullWhen(false)] out T record) => _records.TryGetValue(name, out record);

    /// <returns>False when there is one already.</returns>
    public bool TryAdd(string name, T record)
    {
        bool isNew = _records.TryAdd(name, record);
        if (isNew)
            Save();
        return isNew;
    }

    public void Set(string name, T record)
    {
        _records[name] = record;
        Save();
    }

    private Dictionary<string, T> Read(Predicate<T> isSound)
    {
        try
        {
            Dictionary<string, T> records = File.Exists(_file) ? JsonSerializer.Deserialize<Dictionary<string, T>>(File.ReadAllText(_file)) ?? [] : [];
            return records.Values.All(record => record is not null && isSound(record))
                ? new(records, StringComparer.OrdinalIgnoreCase)
                : throw new FormatException("a record can't be");
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"{_file} can't be read; it starts anew, and the old one is now {SafeFile.SetAside(_file)}: {error.Message}");
            return [];
        }
    }

    private void Save()
    {
        _hasChanged = true;
        lock (_records)
        {
            if (TrySave() || _isWaitingForDisk)
                return;
            _isWaitingForDisk = true;
        }
        _ = SaveLater();
    }

    /// <returns>False when the disk refuses.</returns>
    private bool TrySave()
    {
        if (!_hasChanged)
            return true; // somebody has written this change with his own
        _hasChanged = false;
        return Guard.TryOnDisk($"{_file} can't be saved", () => SafeFile.Write(_file, JsonSerializer.SerializeToUtf8Bytes(_records)));
    }

    /// <remarks>A full disk may have room again long before the next change.</remarks>
    private async Task SaveLater()
    {
        while (_isWaitingForDisk)
        {
            await Task.Delay(DiskPause);
            lock (_records)
            {
                _hasChanged = true;
                _isWaitingForDisk = !TrySave();
            }
        }
    }
}
