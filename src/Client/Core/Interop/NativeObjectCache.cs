namespace Client.Core.Interop;

/// <summary>Finds the object that already stands for a native pointer. Keeps none of them alive. Any thread.</summary>
public static class NativeObjectCache
{
    private static readonly object CacheLock = new(); // a factory may use the cache, so the lock lets its own thread in again
    private static readonly Dictionary<(Type Type, nint Pointer), WeakReference<object>> Objects = [];

    /// <summary>The object for a pointer, made by the factory when there is none.</summary>
    /// <param name="factory">Runs while the cache is locked.</param>
    /// <returns>Without an object and a factory: none, or the pointer itself where any object will do.</returns>
    public static T? GetOrCreate<T>(nint pointer, Func<nint, T>? factory) where T : class
    {
        lock (CacheLock)
        {
            if (Get<T>(pointer) is { } cached)
                return cached;
            if (factory is null)
                return typeof(T) == typeof(object) ? (T)(object)pointer : null;
            T created = factory(pointer);
            Set(pointer, created);
            return created;
        }
    }

    public static T? Get<T>(nint pointer) where T : class
    {
        lock (CacheLock)
        {
            return Objects.TryGetValue((typeof(T), pointer), out WeakReference<object>? entry) && entry.TryGetTarget(out object? target)
                ? target as T
                : null;
        }
    }

    public static void Set<T>(nint pointer, T target) where T : class
    {
        lock (CacheLock)
            Objects[(typeof(T), pointer)] = new(target);
    }

    public static void Remove<T>(nint pointer) where T : class
    {
        lock (CacheLock)
            Objects.Remove((typeof(T), pointer));
    }

    /// <summary>Disposes of every living object that can be; the entries stay.</summary>
    public static void DisposeAll()
    {
        lock (CacheLock)
        {
            foreach (WeakReference<object> entry in Objects.Values.ToArray())
            {
                if (entry.TryGetTarget(out object? target))
                    (target as IDisposable)?.Dispose();
            }
        }
    }
}
