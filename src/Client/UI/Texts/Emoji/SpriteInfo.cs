using Engine.Rendering.Textures;

namespace Client.UI.Texts.Emoji;

/// <summary>One picture of an emoji.</summary>
public sealed class SpriteInfo
{
    public Sprite? sprite;
    public string tag = "";

    /// <summary>The corners of the picture in the atlas, clockwise from the upper left one.</summary>
    public Vector2[] uv = [];
}
