using Engine.Rendering.Textures;

namespace Engine.Rendering.Lighting;

/// <summary>Baked light, painted onto the surfaces of a scene.</summary>
[ForScripts]
public sealed class Lightmap
{
    public Texture2D? Color;

    public Texture2D? Direction;
}
