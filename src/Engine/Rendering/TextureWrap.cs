namespace Engine.Rendering;

/// <summary>What a texture shows outside of its own area.</summary>
public enum TextureWrap
{
    Repeat,
    Clamp,
    Mirror,
}
