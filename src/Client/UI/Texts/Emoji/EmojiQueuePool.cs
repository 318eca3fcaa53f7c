namespace Client.UI.Texts.Emoji;

/// <summary>A pool of queues; empty when one gets them.</summary>
public static class EmojiQueuePool<T>
{
    private static readonly EmojiObjectPool<Queue<T>> Pool = new(onRelease: queue => queue.Clear());

    public static Queue<T> Get() => Pool.Get();

    public static void Release(Queue<T> queue) => Pool.Release(queue);
}
