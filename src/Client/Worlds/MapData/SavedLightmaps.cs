using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;

namespace Client.Worlds.MapData;

/// <summary>Saved lightmaps, which are put into the scene beside those that are there or in their place.</summary>
public abstract class SavedLightmaps : ScriptComponent
{
    /// <summary>The index of what has no lightmap.</summary>
    internal const int None = -1;

    public LightmapMode lightmapsMode;

    /// <summary>Loaded in place of <see cref="textureDatas"/> unless empty.</summary>
    public TextureData[]? overrideTextureDatas;

    public TextureData[]? textureDatas;

    /// <summary>What is loaded while somebody is near.</summary>
    public DynamicLoadData[]? dynamicLoadDatas;

    public TextureData[] EffectiveTextureDatas => overrideTextureDatas is { Length: > 0 } others ? others : textureDatas ?? [];

    /// <summary>Where lightmaps begin that are added now.</summary>
    protected virtual int NextIndex => LightmapSettings.Lightmaps.Length;

    /// <summary>Adds the lightmaps to those that are loaded, and lights with them what was saved.</summary>
    [ForScripts]
    public void LoadData() => Add(indexOnly: false);

    /// <summary>As <see cref="LoadData"/>, but renderers keep their places within the lightmaps.</summary>
    [ForScripts]
    public void LoadLightmapIndex() => Add(indexOnly: true);

    /// <summary>Loads the lightmaps in place of all others.</summary>
    [ForScripts]
    public void ReplaceData(bool indexOnly)
    {
        LightmapSettings.Lightmaps = [];
        Append(textureDatas ?? []);
        Light(indexOnly, addedFrom: null);
    }

    /// <summary>Takes the lightmaps that are loaded now.</summary>
    protected void Capture(bool withPictures)
    {
        lightmapsMode = LightmapSettings.Mode;
        if (withPictures)
        {
            textureDatas = overrideTextureDatas is { Length: > 0 } ? null
                : [.. LightmapSettings.Lightmaps.Select(map => new TextureData { lightmapFar = map.Color, lightmapNear = map.Direction })];
        }
    }

    /// <inheritdoc cref="Place"/>
    protected abstract void Light(bool indexOnly, int? addedFrom);

    /// <summary>Gives renderers their places in the lightmaps.</summary>
    /// <param name="renderers">With their places as they were saved.</param>
    /// <param name="indexOnly">Leaves the places within the lightmaps as they are.</param>
    /// <param name="addedFrom">Where the saved lightmaps begin when they lie beside others; what had none is left alone then.</param>
    protected static void Place(RendererData[]? renderers, bool indexOnly, int? addedFrom = null)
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

    protected static RendererData Describe(Renderer renderer) => new()
    {
        renderer = renderer,
        objectName = renderer.Name,
        lightmapIndex = renderer.LightmapIndex,
        lightmapScaleOffset = renderer.LightmapScaleOffset,
        vertexCount = renderer.GetComponent<MeshFilter>()?.SharedMesh?.VertexCount ?? 0,
        isStatic = renderer.GameObject.IsStatic,
    };

    private void Add(bool indexOnly)
    {
        int first = NextIndex;
        Append(EffectiveTextureDatas);
        Light(indexOnly, first);
    }

    private void Append(TextureData[] added)
    {
        LightmapSettings.Mode = lightmapsMode;
        LightmapSettings.Lightmaps = [.. LightmapSettings.Lightmaps, .. added.Select(map => new Lightmap { Color = map.lightmapFar, Direction = map.lightmapNear })];
    }
}
