using Client.Res.Files;
using Client.Worlds.Streaming;
using Engine.Rendering;
using Engine.Rendering.Renderers;

namespace Client.Worlds.MapData;

/// <remarks>Taking the data from a scene, for those who make maps.</remarks>
public sealed partial class MapDynLoadSavingData
{
    private const string StaysTag = "NotDynLoad", TriggerTag = "TriggerObj";

    /// <summary>Lies beyond every map; the start of a search for its edges.</summary>
    private const float Beyond = 100000f;

    /// <summary>Fills everything from the scene below an object.</summary>
    /// <param name="savesLightmaps">Takes the loaded lightmaps too.</param>
    /// <param name="isLow">Without effect; tools pass it.</param>
    public void SaveMapDynData(GameObject root, bool savesLightmaps, bool isLow)
    {
        Log.Info("==============================================================>>000");
        Capture(savesLightmaps);
        (renderSettings ??= new()).Capture();
        SkyBoxCubeMap = RenderSettings.Sky;
        FindEdges(root);
        HasCullingArea |= root.GetComponentInChildren<CullingArea_Auto>() is not null;
        notDynLoadDatas = [.. root.GetComponentsInChildren<Renderer>().Where(Stays).Where(NoteWater).Select(Describe)];
        notTerrainDynLoadDatas = [.. root.GetComponentsInChildren<Terrain>()
            .Where(terrain => Stays(terrain) && terrain.LightmapIndex != None)
            .Select(terrain => new TerrainRendererData
            {
                objectName = terrain.Name,
                lightmapIndex = terrain.LightmapIndex,
                lightmapScaleOffset = terrain.LightmapScaleOffset,
            })];
        dynamicLoadDatas = [.. root.GetComponentsInChildren<PrefabABPath>(includeInactive: true)
            .Where(template => template.GameObject.ActiveSelf)
            .Select((template, index) => Describe(template, index + 1))];
    }

    /// <summary>Copies a map without what is loaded later. Tools save the copy.</summary>
    /// <param name="isLow">For the plainer form of the map: its name ends before "_low".</param>
    public GameObject ExportSceneToPrefab(GameObject root, bool isLow)
    {
        const string lowEnding = "_low";
        int end = root.Name.IndexOf(lowEnding, StringComparison.Ordinal);
        if (isLow && end < 0)
            throw new ArgumentException($"\"{root.Name}\" has no \"{lowEnding}\" in its name", nameof(root));
        GameObject copy = root.Clone(root.Transform.Parent);
        copy.Name = isLow ? root.Name[..end] : root.Name;
        foreach (PrefabABPath template in copy.GetComponentsInChildren<PrefabABPath>(includeInactive: true))
        {
            if (template.Exists() && !template.GameObject.CompareTag(StaysTag))
                template.GameObject.DestroyNow();
        }
        return copy;
    }

    private static bool Stays(Component part) => part.GameObject.CompareTag(StaysTag) || part.GameObject.CompareTag(TriggerTag);

    private void FindEdges(GameObject root)
    {
        (minMapPos, maxMapPos) = (new(Beyond), new(-Beyond));
        foreach (Renderer renderer in root.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            minMapPos = Vector3.Min(minMapPos, renderer.Transform.Position);
            maxMapPos = Vector3.Max(maxMapPos, renderer.Transform.Position);
        }
    }

    /// <summary>Notes whether the map has a sea; false for what isn't to be saved.</summary>
    private bool NoteWater(Renderer renderer)
    {
        if (!renderer.IsPartOfStaticBatch)
        {
            if (renderer.GetComponent<MeshFilter>() is not { } filter)
                return false;
            if (!filter.SharedMesh.Exists())
            {
                Log.Warning($"Error: Mesh Filter Missing (Mesh),SceneObject's Name is:{renderer.Name}");
                return false;
            }
        }
        HasOcean |= renderer.GameObject.Layer == Layers.Water;
        return !renderer.IsPartOfStaticBatch;
    }

    private DynamicLoadData Describe(PrefabABPath template, int guid)
    {
        Transform transform = template.Transform;
        Renderer[] renderers = template.GetComponentsInChildren<Renderer>(includeInactive: true);
        Bounds bounds = renderers is [var first, ..] ? first.Bounds : new(transform.Position, Vector3.Zero);
        foreach (Renderer renderer in renderers)
            bounds.Encapsulate(renderer.Bounds);
        Vector3 corner = (minMapPos + maxMapPos) / 2f - new Vector3(mapWidth / 2f);
        int column = Math.Abs((int)MathF.Floor((transform.Position.X - corner.X) / gridWidth));
        int row = Math.Abs((int)MathF.Floor((transform.Position.Z - corner.Z) / gridWidth));
        return new()
        {
            guid = guid,
            gridIndex = row * (int)MathF.Ceiling(mapWidth / gridWidth) + column,
            isLightMap = Array.Exists(renderers, renderer => renderer.LightmapIndex != None),
            isInstance = template.GameObject.Tag == "Instance",
            objType = template.GameObject.Tag switch
            {
                StaysTag or TriggerTag => DynamicObjType.NotDynLoad,
                "Dimian" => DynamicObjType.Dimian,
                "MapAnimItem" => DynamicObjType.MapAnimItem,
                _ => DynamicObjType.Default,
            },
            position = transform.Position,
            rotation = transform.Rotation,
            scale = transform.LocalScale,
            path = template.AssertBundlePath,
            boundCenter = bounds.Center,
            boundSize = bounds.Size,
            renderDatas = [.. renderers.Select(Describe)],
        };
    }
}
