using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.Worlds.MapData;

/// <summary>What a map is put together from at run time; it lies on the map's root object. Scripts read most of it.</summary>
[ForScripts]
public sealed partial class MapDynLoadSavingData : SavedLightmaps
{
    /// <summary>For maps that are looked at alone: their lightmaps are the first ones.</summary>
    public bool isDebugMap;

    /// <summary>The side of the grid over the map's middle that objects are numbered by.</summary>
    public float mapWidth = 512f;

    /// <summary>The side of one of its cells.</summary>
    public float gridWidth = 32f;

    public float nodeWidth = 8f;

    /// <summary>How far the map reaches; objects are loaded within it.</summary>
    public Vector3 minMapPos = new(-1000f), maxMapPos = new(1000f);

    public Material? SkyBoxCubeMap, LowLevelWaterMaterial, HeighLevelWaterMaterial;

    // How far each layer is seen.
    public float LayerBuilding = 3000f, LayerSmallBuilding = 3000f, LayerFX = 300f, LayerSky = 3000f, LayerGrass = 300f, LayerWater = 3000f;

    public bool HasOcean, HasCullingArea;

    /// <summary>Tables that colour the picture, with a number for each.</summary>
    public Texture[]? textureluts;
    public float[]? texturelutScal;

    public Texture[]? textureCubeMap;
    public MyRenderSettings? renderSettings, renderSettingsLow;

    /// <summary>What stays in the map.</summary>
    public RendererData[]? notDynLoadDatas;
    public TerrainRendererData[]? notTerrainDynLoadDatas;

    protected override int NextIndex => isDebugMap ? 0 : base.NextIndex;

    public override void OnStart()
    {
        if (isDebugMap)
            LoadLightMapSetting();
    }

    public void ClearLightMaps() => LightmapSettings.Lightmaps = [];

    /// <summary>Lights the loaded objects as they were saved.</summary>
    public void LoadLightMapSetting()
    {
        foreach (DynamicLoadData data in dynamicLoadDatas ?? [])
            Place(data.renderDatas, indexOnly: false);
    }

    /// <summary>Notes that what stays in the map and was marked so never moves.</summary>
    public void StaticBatching()
        => Engine.Rendering.Renderers.StaticBatching.Combine(
            (notDynLoadDatas ?? []).Where(data => data.isStatic && data.renderer.Exists()).Select(data => data.renderer!.GameObject));

    protected override void Light(bool indexOnly, int? addedFrom)
    {
        foreach (RendererData data in notDynLoadDatas ?? [])
        {
            if (!data.renderer.Exists())
                Log.Warning($"rendererData is null,it's sceneObject is:{data.objectName}");
        }
        Place(notDynLoadDatas, indexOnly, addedFrom);
        foreach (TerrainRendererData data in notTerrainDynLoadDatas ?? [])
            data.CountFrom(addedFrom ?? 0);
    }
}
