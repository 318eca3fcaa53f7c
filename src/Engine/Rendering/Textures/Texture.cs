namespace Engine.Rendering.Textures;

/// <summary>A picture that materials can read.</summary>
[ForScripts]
public abstract class Texture : EngineObject
{
    /// <summary>What the graphics device holds for this texture; it frees itself once nobody refers to it.</summary>
    internal IDisposable? DeviceTexture;

    /// <summary>In pixels.</summary>
    public int Width { get; private protected set; }

    /// <summary>In pixels.</summary>
    public int Height { get; private protected set; }

    public TextureWrap Wrap { get; set => Set(ref field, value); }

    public TextureFilter Filter { get; set => Set(ref field, value); } = TextureFilter.Bilinear;

    /// <summary>Anisotropic filtering, for surfaces seen at a flat angle: 1 (off) to 16 samples.</summary>
    public int Anisotropy { get; set => Set(ref field, Math.Clamp(value, 1, 16)); } = 1;

    /// <summary>Grows whenever something is drawn into it, or new pixels are to be shown.</summary>
    [NotForScripts]
    public int PictureVersion { get; internal set; }

    /// <summary>Changes whenever wrap, filter or anisotropy do.</summary>
    internal int SamplingVersion { get; private set; }

    protected override void ReleaseResources()
    {
        DeviceTexture?.Dispose();
        DeviceTexture = null;
    }

    private void Set<T>(ref T field, T value)
    {
        if (Fields.Change(ref field, value))
            SamplingVersion++;
    }
}
