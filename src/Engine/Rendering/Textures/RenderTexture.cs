namespace Engine.Rendering.Textures;

/// <summary>A texture that cameras and image effects draw into.</summary>
[ForScripts]
public sealed class RenderTexture : Texture
{
    public RenderTexture(
        int width, int height, int depthBits = 0, RenderTextureFormat format = RenderTextureFormat.Default, int samples = 1)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        Width = Math.Min(width, Graphics.Device.MaxTextureSize);
        Height = Math.Min(height, Graphics.Device.MaxTextureSize);
        DepthBits = depthBits;
        Format = format;
        Samples = Math.Clamp(samples, 1, 8);
        Wrap = TextureWrap.Clamp;
    }

    /// <summary>What immediate drawing and reading back use; none: the screen.</summary>
    public static RenderTexture? Active { get => Pool.Active.IfExists(); set => Pool.Active = value; }

    private static RenderTexturePool Pool => World.Current.System<RenderTexturePool>();

    /// <summary>0: no depth buffer; any other number gives one, with a stencil buffer.</summary>
    public int DepthBits { get; }

    public RenderTextureFormat Format { get; }

    /// <summary>Samples a pixel (MSAA), for smooth edges.</summary>
    public int Samples { get; }

    /// <summary>Its depth buffer, where that is a texture which shaders can read.</summary>
    internal RenderTexture? DepthTexture { get; init; }

    /// <summary>Whether its depth has two bytes a pixel and no stencil values, which is quicker to read.</summary>
    internal bool IsShadowMap { get; init; }

    /// <summary>Whether the graphics device holds it.</summary>
    public bool IsCreated => DeviceTexture is not null;

    /// <summary>A texture from the pool, with any content. Give it back with <see cref="ReleaseTemporary"/>.</summary>
    public static RenderTexture GetTemporary(
        int width, int height, int depthBits = 0, RenderTextureFormat format = RenderTextureFormat.Default, int samples = 1)
        => Pool.Take(width, height, depthBits, format, samples, hasDepthTexture: false);

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        if (texture.Exists())
            Pool.GiveBack(texture);
    }

    /// <summary>Frees the picture on the device; the next use makes a new one.</summary>
    public void Release() => ReleaseResources();

    protected override void ReleaseResources()
    {
        base.ReleaseResources();
        DepthTexture?.Release();
    }
}
