using System.Runtime.InteropServices;

namespace Engine;

public static class DictionaryExtensions
{
    /// <summary>The value of a key; an empty one is made at its first use.</summary>
    public static TValue GetOrMake<TKey, TValue>(this Dictionary<TKey, TValue> values, TKey key) where TKey : notnull where TValue : class, new()
        => CollectionsMarshal.GetValueRefOrAddDefault(values, key, out _) ??= new();
}
