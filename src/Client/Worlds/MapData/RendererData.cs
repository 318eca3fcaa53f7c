using Engine.Rendering.Renderers;

namespace Client.Worlds.MapData;

/// <summary>A renderer of a map with its place in the map's lightmaps.</summary>
[ForScripts]
public sealed class RendererData
{
    public Renderer? renderer;

    public string objectName = "";

    /// <summary>Counts in the map's own lightmaps; -1: none.</summary>
    public int lightmapIndex = -1;

    /// <summary>Scale in x and y, then offset.</summary>
    public Vector4 lightmapScaleOffset = new(1f, 1f, 0f, 0f);

    public int vertexCount;

    public bool isStatic;
}
