using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;

namespace Client.Worlds.MapData;

/// <summary>Puts the lightmaps of maps into the scene, beside those that are there or in their place.</summary>
internal static class SavedLightmaps
{
    /// <summary>The index of what has no lightmap.</summary>
    public const int None = -1;

    public static TextureData[] Capture()
        => [.. LightmapSettings.Lightmaps.Select(map => new TextureData { lightmapFar = map.Color, lightmapNear = map.Direction })];

    public static void Append(LightmapMode mode, TextureData[] added)
    {
        LightmapSettings.Mode = mode;
        LightmapSettings.Lightmaps = [.. LightmapSettings.Lightmaps, .. added.Select(map => new Lightmap { Color = map.lightmapFar, Direction = map.lightmapNear })];
    }

    public static void Replace(LightmapMode mode, TextureData[]? others)
    {
        LightmapSettings.Lightmaps = [];
        Append(mode, others ?? []);
    }

    /// <summary>Gives renderers their places in the lightmaps.</summary>
    /// <param name="renderers">With their places as they were saved.</param>
    /// <param name="indexOnly">Leaves the places within the lightmaps as they are.</param>
    /// <param name="addedFrom">Where the saved lightmaps begin when they lie beside others; what had none is left alone then.</param>
    public static void Place(RendererData[]? renderers, bool indexOnly, int? addedFrom = null)
    {
        foreach (RendererData data in renderers ?? [])
        {
            if (data.renderer is not { } renderer || !renderer.Exists() || (addedFrom is not null && data.lightmapIndex == None))
                continue;
            renderer.LightmapIndex = data.lightmapIndex + (addedFrom ?? 0);
            if (!indexOnly)
                renderer.LightmapScaleOffset = data.lightmapScaleOffset;
        }
    }

    public static RendererData Describe(Renderer renderer) => new()
    {
        renderer = renderer,
        objectName = renderer.Name,
        lightmapIndex = renderer.LightmapIndex,
        lightmapScaleOffset = renderer.LightmapScaleOffset,
        vertexCount = renderer.GetComponent<MeshFilter>()?.SharedMesh?.VertexCount ?? 0,
        isStatic = renderer.GameObject.IsStatic,
    };
}
