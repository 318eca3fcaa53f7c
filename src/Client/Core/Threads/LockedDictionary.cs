using System.Diagnostics.CodeAnalysis;

namespace Client.Core.Threads;

/// <summary>A map whose every operation holds its lock.</summary>
public sealed class LockedDictionary<TKey, TValue> where TKey : notnull
{
    private readonly Dictionary<TKey, TValue> _values = [];

    /// <exception cref="ArgumentException">The key is there already.</exception>
    public void Add(TKey key, TValue value)
    {
        lock (_values)
            _values.Add(key, value);
    }

    /// <summary>Adds or replaces.</summary>
    public void Set(TKey key, TValue value)
    {
        lock (_values)
            _values[key] = value;
    }

    /// <exception cref="KeyNotFoundException">The key is missing.</exception>
    public TValue Get(TKey key)
    {
        lock (_values)
            return _values[key];
    }

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        lock (_values)
            return _values.TryGetValue(key, out value);
    }

    /// <returns>Whether the key was there.</returns>
    public bool Remove(TKey key)
    {
        lock (_values)
            return _values.Remove(key);
    }

    public void Clear()
    {
        lock (_values)
            _values.Clear();
    }
}
