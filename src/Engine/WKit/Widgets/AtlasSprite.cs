using Engine.Rendering.Textures;

namespace Engine.WKit.Widgets;

/// <summary>A named picture in an atlas. All lengths are in pixels.</summary>
[ForScripts]
public sealed class AtlasSprite
{
    public string Name = "";

    /// <summary>From the left edge of the texture.</summary>
    public int X;

    /// <summary>From the upper edge of the texture.</summary>
    public int Y;

    public int Width;

    public int Height;

    /// <summary>What doesn't stretch: left, bottom, right, top.</summary>
    public Vector4 Border;

    /// <summary>Empty edges that were cut off: left, bottom, right, top. They count for the size, but the texture hasn't got them.</summary>
    public Vector4 Padding;

    private Sprite? _sprite;

    /// <summary>The picture for drawing; none when it doesn't lie within the texture.</summary>
    internal Sprite? In(Texture2D texture)
    {
        if (_sprite?.Texture == texture)
            return _sprite;
        Rect part = new(X, texture.Height - Y - Height, Width, Height);
        if (part.XMin < 0f || part.YMin < 0f || part.XMax > texture.Width || part.YMax > texture.Height)
            return null;
        return _sprite = new(texture, part, new(0.5f), 1f, Border) { Name = Name, Padding = Padding };
    }
}
