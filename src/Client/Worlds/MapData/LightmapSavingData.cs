using Engine.Rendering.Renderers;

namespace Client.Worlds.MapData;

/// <summary>The lightmaps of a scene and where its renderers lie in them, to be put back when the scene is loaded beside others.</summary>
[ForScripts(OnlyMarked = true)]
public sealed class LightmapSavingData : SavedLightmaps
{
    public RendererData[]? rendererDatas;

    /// <summary>Notes how the renderers below an object are lit now.</summary>
    [ForScripts]
    public void SaveData(GameObject root, bool savesLightmaps)
    {
        Capture(savesLightmaps);
        rendererDatas = [.. root.GetComponentsInChildren<Renderer>(includeInactive: true)
            .Where(renderer => !renderer.IsPartOfStaticBatch)
            .Select(Describe)];
    }

    protected override void Light(bool indexOnly, int? addedFrom) => Place(rendererDatas, indexOnly, addedFrom);
}
