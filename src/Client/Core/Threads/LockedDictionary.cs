using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Client.Core.Threads;

/// <summary>A map that any thread may use at any time.</summary>
public sealed class LockedDictionary<TKey, TValue> where TKey : notnull
{
    private readonly ConcurrentDictionary<TKey, TValue> _values = [];

    /// <exception cref="ArgumentException">The key is there already.</exception>
    public void Add(TKey key, TValue value)
    {
        if (!_values.TryAdd(key, value))
            throw new ArgumentException($"{key} is there already", nameof(key));
    }

    /// <summary>Adds or replaces.</summary>
    public void Set(TKey key, TValue value) => _values[key] = value;

    /// <exception cref="KeyNotFoundException">The key is missing.</exception>
    public TValue Get(TKey key) => _values[key];

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _values.TryGetValue(key, out value);

    /// <returns>Whether the key was there.</returns>
    public bool Remove(TKey key) => _values.TryRemove(key, out _);

    public void Clear() => _values.Clear();
}
