namespace Engine.Rendering;

/// <summary>The lightmaps of the running scene; <see cref="Renderer.LightmapIndex"/> counts in this list.</summary>
public static class LightmapSettings
{
    public static Lightmap[] Lightmaps { get; set => field = value ?? []; } = [];

    public static LightmapMode Mode { get; set; }
}
