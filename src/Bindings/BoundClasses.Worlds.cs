using Client.Worlds;
using Client.Worlds.Ground;
using Client.Worlds.City;
using Client.Worlds.Encounters;
using Client.Worlds.MapData;
using Client.Worlds.Skies;
using Client.Worlds.Streaming;
using Client.Worlds.Water;

namespace Bindings;

[Bind(typeof(SceneQtreeeUserData))]
[Bind(typeof(CullingCamera_Auto), Only = "outsideAllAreas disableCullingForTest")]
[Bind(typeof(NavNative), Only = "FindPath RayNormalTest RayTest")]
[Bind(typeof(UIMapTouchCtl))]
[Bind(typeof(SceneQuadtree))]
[Bind(typeof(SceneQtreeeRendererData))]
[Bind(typeof(MapDynLoadSavingData))]
[Bind(typeof(DynamicLoadData))]
[Bind(typeof(RendererData))]
[Bind(typeof(TerrainRendererData))]
[Bind(typeof(TextureData))]
[Bind(typeof(MyRenderSettings))]
[Bind(typeof(DynamicObj))]
[Bind(typeof(LightmapSavingData), Only = "SaveData LoadData LoadLightmapIndex ReplaceData")]
[Bind(typeof(OceanCamera))]
[Bind(typeof(Land))]
[Bind(typeof(Building))]
[Bind(typeof(MainCity))]
[Bind(typeof(PhyColliderTriger))]
[Bind(typeof(Weather))]
[Bind(typeof(WeatherManager))]
public sealed partial class BoundClasses;
