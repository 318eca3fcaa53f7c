namespace Client.Worlds.MapData;

/// <summary>A terrain of a map with its place in the lightmaps; scripts give it to the terrain.</summary>
[ForScripts]
public sealed class TerrainRendererData
{
    private int _first; // the lightmap that the index counts from

    public string objectName = "";

    /// <summary>Counts in the map's own lightmaps until those are loaded, then in the loaded ones; -1: none.</summary>
    public int lightmapIndex = -1;

    /// <summary>Scale in x and y, then offset.</summary>
    public Vector4 lightmapScaleOffset = new(1f, 1f, 0f, 0f);

    /// <summary>Counts from another first lightmap.</summary>
    internal void CountFrom(int first)
    {
        if (lightmapIndex != SavedLightmaps.None)
            lightmapIndex += first - _first;
        _first = first;
    }
}
