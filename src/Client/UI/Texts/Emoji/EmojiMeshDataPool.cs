namespace Client.UI.Texts.Emoji;

/// <summary>A pool of mesh data; empty when one gets it.</summary>
public static class EmojiMeshDataPool
{
    private static readonly EmojiObjectPool<EmojiMeshData> Pool = new(onRelease: data => data.Clear());

    public static EmojiMeshData Get() => Pool.Get();

    public static void Release(EmojiMeshData data) => Pool.Release(data);
}
