using Engine.Rendering.Textures;

namespace Client.Worlds.MapData;

/// <summary>A lightmap as maps save it.</summary>
[ForScripts]
public sealed class TextureData
{
    /// <summary>The colour of the light.</summary>
    public Texture2D? lightmapFar;

    /// <summary>Where it comes from.</summary>
    public Texture2D? lightmapNear;
}
