namespace Client.Net.Session;

/// <remarks>Short ids that stand for long keys, in both directions.</remarks>
public sealed partial class GameClient
{
    private readonly Dictionary<long, int> _idByKey = [];
    private readonly Dictionary<int, long> _keyById = [];

    public void SetIdKey(int id, long key)
    {
        _keyById[id] = key;
        _idByKey[key] = id;
    }

    /// <returns>0 when there is none.</returns>
    public long GetKeyById(int id) => _keyById.GetValueOrDefault(id);

    /// <inheritdoc cref="GetKeyById"/>
    public int GetIdByKey(long key) => _idByKey.GetValueOrDefault(key);
}
