using Engine.Rendering.Renderers;

namespace Client.Worlds.MapData;

/// <summary>Tells the terrain on its object which others touch it.</summary>
public sealed class TerrainMger : ScriptComponent
{
    public Terrain? terrainLeft, terrainTop, terrainRight, terrainBottom;

    public override void OnStart() => GetComponent<Terrain>()?.SetNeighbors(terrainLeft, terrainTop, terrainRight, terrainBottom);
}
