using Engine.Rendering.Textures;

namespace Engine.Rendering.Lighting;

/// <summary>Light that was worked out beforehand, painted onto the surfaces of a scene.</summary>
public sealed class Lightmap
{
    public Texture2D? Color;

    public Texture2D? Direction;
}
