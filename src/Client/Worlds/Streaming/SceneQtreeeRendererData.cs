namespace Client.Worlds.Streaming;

/// <summary>A renderer's place in a lightmap, for scripts to pass on.</summary>
[ForScripts]
public sealed class SceneQtreeeRendererData
{
    public int lightmapIndex;

    /// <summary>Scale in x and y, then offset.</summary>
    public Vector4 lightmapScaleOffset;
}
