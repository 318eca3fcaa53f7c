namespace Client.UI.Texts.Emoji;

/// <summary>Quads of graphics, used again; empty when one gets them.</summary>
public static class EmojiMeshDataPool
{
    private static readonly EmojiObjectPool<EmojiMeshData> Pool = new(onRelease: data => data.Clear());

    public static EmojiMeshData Get() => Pool.Get();

    public static void Release(EmojiMeshData data) => Pool.Release(data);
}
