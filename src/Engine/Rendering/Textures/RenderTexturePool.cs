namespace Engine.Rendering.Textures;

/// <summary>Render textures for passing use. Unused ones are freed after some frames.</summary>
internal static class RenderTexturePool
{
    /// <summary>An effect that runs every second frame should still find its textures.</summary>
    private const int FramesToKeep = 15;

    private static readonly List<(RenderTexture Texture, int LastFrame)> Free = [];

    public static RenderTexture Take(int width, int height, int depthBits, RenderTextureFormat format, int samples)
    {
        for (int i = Free.Count - 1; i >= 0; i--)
        {
            RenderTexture texture = Free[i].Texture;
            if (!texture.Exists())
                Free.RemoveAt(i);
            else if (texture.Width == width && texture.Height == height && texture.Format == format
                && texture.Samples == samples && texture.DepthBits > 0 == depthBits > 0)
            {
                Free.RemoveAt(i);
                return texture;
            }
        }
        return new(width, height, depthBits, format, samples) { Name = "temporary" };
    }

    public static void GiveBack(RenderTexture texture)
    {
        foreach ((RenderTexture free, _) in Free)
        {
            if (free == texture)
                return;
        }
        texture.Filter = TextureFilter.Bilinear;
        texture.Wrap = TextureWrap.Clamp;
        texture.Anisotropy = 1;
        Free.Add((texture, Clock.FrameCount));
    }

    /// <summary>Runs once a frame.</summary>
    public static void FreeUnused()
    {
        for (int i = Free.Count - 1; i >= 0; i--)
        {
            int age = Clock.FrameCount - Free[i].LastFrame;
            if (age is >= 0 and <= FramesToKeep)
                continue;
            Free[i].Texture.DestroyNow();
            Free.RemoveAt(i);
        }
    }
}
