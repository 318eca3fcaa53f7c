namespace Engine.Rendering.Textures;

/// <summary>What a texture shows outside of its own area.</summary>
public enum TextureWrap
{
    Repeat,
    Clamp,
    Mirror,
}
