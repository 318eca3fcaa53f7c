/*
 * Lends render textures and keeps those given back in a free list for reuse. Take removes a
 * fitting texture from the list or makes a new one, and GiveBack lists it with the current frame
 * number. FreeUnused, run once a frame, destroys what has lain there too long. Textures on loan
 * aren't tracked, so ShutDown destroys only the listed ones.
 */
namespace Engine.Rendering.Textures;

/// <summary>Render textures for passing use. Unused ones are freed after some frames.</summary>
internal sealed class RenderTexturePool : WorldSystem
{
    /// <summary>An effect that runs every second frame should still find its textures.</summary>
    private const int FramesToKeep = 15;

    private readonly List<(RenderTexture Texture, int LastFrame)> _free = [];

    /// <inheritdoc cref="RenderTexture.Active"/>
    public RenderTexture? Active { get; set; }

    public RenderTexture Take(int width, int height, int depthBits, RenderTextureFormat format, int samples, bool hasDepthTexture)
    {
        for (int i = _free.Count - 1; i >= 0; i--)
        {
            RenderTexture texture = _free[i].Texture;
            // Depth bits count only as some or none: a free texture with 24 serves a request for
            // 16.
            if (!texture.Exists())
                _free.RemoveAt(i);
            else if (texture.Width == width && texture.Height == height && texture.Format == format
                && texture.Samples == samples && texture.DepthBits > 0 == depthBits > 0 && texture.DepthTexture is not null == hasDepthTexture)
            {
                _free.RemoveAt(i);
                return texture;
            }
        }
        return new(width, height, depthBits, format, samples)
        {
            Name = "temporary",
            DepthTexture = hasDepthTexture ? new(width, height, depthBits, RenderTextureFormat.Depth) { Name = "depth", Filter = TextureFilter.Point } : null,
        };
    }

    public void GiveBack(RenderTexture texture)
    {
        // A texture listed twice could be lent to two users at once.
        foreach ((RenderTexture free, _) in _free)
        {
            if (free == texture)
                return;
        }
        // Take doesn't compare these settings, so the last user's would reach the next.
        texture.Filter = TextureFilter.Bilinear;
        texture.Wrap = TextureWrap.Clamp;
        texture.Anisotropy = 1;
        _free.Add((texture, Clock.FrameCount));
    }

    /// <summary>Runs once a frame.</summary>
    public void FreeUnused()
    {
        for (int i = _free.Count - 1; i >= 0; i--)
        {
            // Given back in frame 100, a texture stays through 115 and goes in 116.
            if (Clock.FrameCount - _free[i].LastFrame <= FramesToKeep)
                continue;
            _free[i].Texture.DestroyNow();
            _free.RemoveAt(i);
        }
    }

    public override void ShutDown()
    {
        foreach ((RenderTexture free, _) in _free)
            free.DestroyNow();
    }
}
