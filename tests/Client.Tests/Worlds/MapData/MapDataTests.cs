using System.Text;
using Client.Res.Files;
using Client.Worlds.MapData;
using Engine.Assets;
using Engine.Rendering.Lighting;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;

namespace Client.Tests.Worlds.MapData;

public sealed class MapDataTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void LightmapsOfSeveralMapsLieSideBySide()
    {
        MeshRenderer lit = Thing("lit"), unlit = Thing("unlit");
        TextureData[] lightmaps = [new() { lightmapFar = new Texture2D(1, 1) }, new() { lightmapFar = new Texture2D(1, 1) }];
        MapDynLoadSavingData map = new GameObject("map").AddComponent<MapDynLoadSavingData>();
        map.textureDatas = lightmaps;
        map.notDynLoadDatas = [new() { renderer = lit, lightmapIndex = 1 }, new() { renderer = unlit }, new() { lightmapIndex = 1 }];
        map.notTerrainDynLoadDatas = [new() { lightmapIndex = 0 }, new()];
        LightmapSettings.Lightmaps = [new()];

        map.LoadData();
        AssertPlaces(lightmapCount: 3, lit: 2, terrain: 1);
        map.LoadData(); // the terrain moves on with the newest lightmaps, by their true number
        AssertPlaces(lightmapCount: 5, lit: 4, terrain: 3);
        map.overrideTextureDatas = [lightmaps[0]];
        unlit.LightmapIndex = 2; // from a map that is gone
        map.ReplaceData(indexOnly: false);
        AssertPlaces(lightmapCount: 2, lit: 1, terrain: 0);
        map.LoadData();
        AssertPlaces(lightmapCount: 3, lit: 3, terrain: 2);

        void AssertPlaces(int lightmapCount, int lit, int terrain)
        {
            Assert.Equal(lightmapCount, LightmapSettings.Lightmaps.Length);
            Assert.Equal((lit, -1), (map.notDynLoadDatas[0].renderer!.LightmapIndex, unlit.LightmapIndex));
            Assert.Equal([terrain, -1], map.notTerrainDynLoadDatas.Select(data => data.lightmapIndex));
        }
    }

    [Fact]
    public void MapsHoldKindsOfObjectsThatOnlyScriptsKnow()
    {
        const string map = """
            { "name": "map", "components": [{ "type": "MapDynLoadSavingData", "dynamicLoadDatas": [{ "objType": 4 }, { "objType": 5 }, { "objType": 6 }] }] }
            """;
        ComponentTypes.Add(typeof(MapDynLoadSavingData).Assembly);
        AssetContent file = new("map.template.json", Encoding.UTF8.GetBytes(map), (_, _) => null);
        GameObject template = (GameObject)AssetKinds.Of(file.Path)!.Read(file)!;
        Assert.Equal([4, 5, 6], template.Clone().GetComponent<MapDynLoadSavingData>()!.dynamicLoadDatas!.Select(entry => (int)entry.objType));
    }

    [Fact]
    public void CaptureSortsWhatStaysFromWhatIsLoaded()
    {
        GameObject root = new("isle_low");
        MeshRenderer rock = Thing("rock", "NotDynLoad"), sea = Thing("sea", "TriggerObj"), tree = Thing("tree", "Instance"), hidden = Thing("hidden");
        sea.GameObject.Layer = Layers.Water;
        foreach (MeshRenderer part in new[] { rock, sea, tree, hidden })
            part.Transform.Parent = root.Transform;
        rock.Transform.Position = new(-20f, 0f, -30f);
        tree.Transform.Position = new(40f, 5f, 30f);
        tree.GameObject.AddComponent<PrefabABPath>().AssertBundlePath = "plants/tree";
        hidden.GameObject.AddComponent<PrefabABPath>();
        hidden.GameObject.SetActive(false);

        MapDynLoadSavingData map = root.AddComponent<MapDynLoadSavingData>();
        map.SaveMapDynData(root, savesLightmaps: true, isLow: false);
        Assert.Equal((new(-20f, 0f, -30f), new(40f, 5f, 30f)), (map.minMapPos, map.maxMapPos));
        Assert.Equal(["rock", "sea"], map.notDynLoadDatas!.Select(data => data.objectName));
        Assert.True(map.HasOcean);
        DynamicLoadData entry = Assert.Single(map.dynamicLoadDatas!);
        Assert.Equal(("plants/tree", true, DynamicObjType.Default), (entry.path, entry.isInstance, entry.objType));

        GameObject copy = map.ExportSceneToPrefab(root, isLow: true);
        Assert.Equal(("isle", 2), (copy.Name, copy.Transform.ChildCount));
        Assert.Equal(4, root.Transform.ChildCount);
    }

    private static MeshRenderer Thing(string name, string tag = "")
    {
        GameObject thing = new(name) { Tag = tag };
        thing.AddComponent<MeshFilter>().SharedMesh = new Mesh { Vertices = [Vector3.Zero] };
        return thing.AddComponent<MeshRenderer>();
    }
}
