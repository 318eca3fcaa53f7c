namespace Client.Res.Files;

/// <summary>The size of a texture, by its resource id.</summary>
public sealed class TextureSizeData
{
    public int resId;
    public Vector2 size; // pixels
}
