using Engine;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;

namespace Client.Worlds.MapData;

/// <summary>What a map is put together from at run time; it lies on the map's root object. Scripts read most of it.</summary>
[ForScripts]
public sealed partial class MapDynLoadSavingData : ScriptComponent
{
    public LightmapMode lightmapsMode;

    /// <summary>For maps that are looked at alone: their lightmaps are the first ones.</summary>
    public bool isDebugMap;

    /// <summary>The side of the grid over the map's middle that objects are numbered by.</summary>
    public float mapWidth = 512f;

    /// <summary>The side of one of its cells.</summary>
    public float gridWidth = 32f;

    public float nodeWidth = 8f;

    /// <summary>How far the map reaches; objects are loaded within it.</summary>
    public Vector3 minMapPos = new(-1000f), maxMapPos = new(1000f);

    /// <summary>Loaded in place of <see cref="textureDatas"/> unless empty.</summary>
    public TextureData[]? overrideTextureDatas;

    public Material? SkyBoxCubeMap, LowLevelWaterMaterial, HeighLevelWaterMaterial;

    // How far each layer is seen.
    public float LayerBuilding = 3000f, LayerSmallBuilding = 3000f, LayerFX = 300f, LayerSky = 3000f, LayerGrass = 300f, LayerWater = 3000f;

    public bool HasOcean, HasCullingArea;

    /// <summary>Tables that colour the picture, with a number for each.</summary>
    public Texture[]? textureluts;
    public float[]? texturelutScal;

    public Texture[]? textureCubeMap;
    public TextureData[]? textureDatas;
    public MyRenderSettings? renderSettings, renderSettingsLow;

    /// <summary>What stays in the map.</summary>
    public RendererData[]? notDynLoadDatas;
    public TerrainRendererData[]? notTerrainDynLoadDatas;

    /// <summary>What is loaded while somebody is near.</summary>
    public DynamicLoadData[]? dynamicLoadDatas;

    public TextureData[] EffectiveTextureDatas => overrideTextureDatas is { Length: > 0 } others ? others : textureDatas ?? [];

    public override void OnStart()
    {
        if (isDebugMap)
            LoadLightMapSetting();
    }

    /// <summary>Adds the map's lightmaps to those that are loaded, and lights what stays in the map with them.</summary>
    public void LoadData() => ApplyLightmaps(indexOnly: false);

    /// <summary>As <see cref="LoadData"/>, but renderers keep their places within the lightmaps.</summary>
    public void LoadLightmapIndex() => ApplyLightmaps(indexOnly: true);

    /// <summary>Loads the map's lightmaps in place of all others.</summary>
    public void ReplaceData(bool indexOnly)
    {
        SavedLightmaps.Replace(lightmapsMode, textureDatas);
        SavedLightmaps.Place(notDynLoadDatas, indexOnly);
        CountTerrainsFrom(0);
    }

    public void ClearLightMaps() => LightmapSettings.Lightmaps = [];

    /// <summary>Lights the loaded objects as they were saved.</summary>
    public void LoadLightMapSetting()
    {
        foreach (DynamicLoadData data in dynamicLoadDatas ?? [])
            SavedLightmaps.Place(data.renderDatas, indexOnly: false);
    }

    /// <summary>Notes that what stays in the map and was marked so never moves.</summary>
    public void StaticBatching()
        => Engine.Rendering.Renderers.StaticBatching.Combine(
            [.. (notDynLoadDatas ?? []).Where(data => data.isStatic && data.renderer.Exists()).Select(data => data.renderer!.GameObject)], GameObject);

    private void ApplyLightmaps(bool indexOnly)
    {
        int first = isDebugMap ? 0 : LightmapSettings.Lightmaps.Length;
        SavedLightmaps.Append(lightmapsMode, EffectiveTextureDatas);
        foreach (RendererData data in notDynLoadDatas ?? [])
        {
            if (!data.renderer.Exists())
                Log.Warning($"rendererData is null,it's sceneObject is:{data.objectName}");
        }
        SavedLightmaps.Place(notDynLoadDatas, indexOnly, first);
        CountTerrainsFrom(first);
    }

    private void CountTerrainsFrom(int first)
    {
        foreach (TerrainRendererData data in notTerrainDynLoadDatas ?? [])
            data.CountFrom(first);
    }
}
