namespace Engine.Rendering.Textures;

/// <summary>What a picture file holds. Whoever reads it owns the pixels.</summary>
internal readonly record struct DecodedImage(MipChain Pixels, bool HasAlpha);
