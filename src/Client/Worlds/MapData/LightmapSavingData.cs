using Engine.Rendering.Lighting;
using Engine.Rendering.Renderers;

namespace Client.Worlds.MapData;

/// <summary>The lightmaps of a scene and where its renderers lie in them, to be put back when the scene is loaded beside others.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class LightmapSavingData : Component
{
    public LightmapMode lightmapsMode;

    /// <summary>Loaded in place of <see cref="textureDatas"/> unless empty.</summary>
    public TextureData[]? overrideTextureDatas;

    public TextureData[]? textureDatas;
    public RendererData[]? rendererDatas;
    public DynamicLoadData[]? dynamicLoadDatas;

    public TextureData[] EffectiveTextureDatas => overrideTextureDatas is { Length: > 0 } others ? others : textureDatas ?? [];

    /// <summary>Notes how the renderers below an object are lit now.</summary>
    [ForScripts]
    public void SaveData(GameObject root, bool savesLightmaps)
    {
        lightmapsMode = LightmapSettings.Mode;
        if (savesLightmaps)
            textureDatas = overrideTextureDatas is { Length: > 0 } ? null : SavedLightmaps.Capture();
        rendererDatas = [.. root.GetComponentsInChildren<Renderer>(includeInactive: true)
            .Where(renderer => !renderer.IsPartOfStaticBatch)
            .Select(SavedLightmaps.Describe)];
    }

    /// <summary>Adds the lightmaps to those that are loaded.</summary>
    [ForScripts]
    public void LoadData() => Load(indexOnly: false);

    /// <summary>As <see cref="LoadData"/>, but renderers keep their places within the lightmaps.</summary>
    [ForScripts]
    public void LoadLightmapIndex() => Load(indexOnly: true);

    /// <summary>Loads the lightmaps in place of all others.</summary>
    [ForScripts]
    public void ReplaceData(bool indexOnly)
    {
        SavedLightmaps.Replace(lightmapsMode, textureDatas);
        SavedLightmaps.Place(rendererDatas, indexOnly);
    }

    private void Load(bool indexOnly)
    {
        int first = LightmapSettings.Lightmaps.Length;
        SavedLightmaps.Append(lightmapsMode, EffectiveTextureDatas);
        SavedLightmaps.Place(rendererDatas, indexOnly, first);
    }
}
