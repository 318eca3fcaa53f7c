namespace Client.UI.Texts.Emoji;

/// <summary>An object pool.</summary>
public sealed class EmojiObjectPool<T>(Action<T>? onGet = null, Action<T>? onRelease = null) where T : class, new()
{
    private readonly Stack<T> _free = new();
    private readonly HashSet<T> _known = new(ReferenceEqualityComparer.Instance); // those on the stack

    public T Get()
    {
        if (_free.TryPop(out T? item))
            _known.Remove(item);
        else
            item = new();
        onGet?.Invoke(item);
        return item;
    }

    /// <summary>Gives an object back. One that is back already stays there once, so that nobody shares it.</summary>
    public void Release(T item)
    {
        if (!_known.Add(item))
        {
            Log.Error("Internal error. Trying to destroy object that is already released to pool.");
            return;
        }
        onRelease?.Invoke(item);
        _free.Push(item);
    }
}
