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

    /// <summary>Gives renderers their places in lightmaps that begin at some index.</summary>
    /// <param name="indexOnly">Leaves the places within the lightmaps as they are.</param>
    public static void Place(RendererData[]? renderers, int first, bool indexOnly)
    {
        foreach (RendererData data in renderers ?? [])
        {
            if (data.renderer is not { } renderer || !renderer.Exists() || data.lightmapIndex == None)
                continue;
            renderer.LightmapIndex = data.lightmapIndex + first;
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
