namespace Client.UI.Texts.Emoji;

/// <summary>A pool of lists; empty when one gets them.</summary>
public static class EmojiListPool<T>
{
    private static readonly EmojiObjectPool<List<T>> Pool = new(onRelease: list => list.Clear());

    public static List<T> Get() => Pool.Get();

    public static void Release(List<T> list) => Pool.Release(list);
}
