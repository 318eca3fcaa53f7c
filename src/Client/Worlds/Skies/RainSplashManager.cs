using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Client.Worlds.Skies;

/// <summary>Keeps nine tiles of splashing drops, three by three, on the ground around whatever it follows.</summary>
/// <remarks>The numbers that say how the meshes were made are kept for whoever makes them anew.</remarks>
public sealed class RainSplashManager : ScriptComponent
{
    private const int Side = 3, TileCount = Side * Side, Middle = 4;

    /// <summary>Splashes lie this far above the ground.</summary>
    private const float Above = 0.1f;

    private Transform[] _tiles = [];
    private int _nextMesh;

    /// <summary>Off: the tiles stay where they are.</summary>
    public bool isUsedDynamicUpdate = true;

    public int numberOfParticles = 700;

    /// <summary>The side of a tile.</summary>
    public float areaSize = 40f;

    public float flakeWidth = 0.4f, flakeRandom = 0.1f;

    /// <summary>The splashes; tiles take them in turn.</summary>
    public List<Mesh> preGennedMeshes = [];

    public string basePath = "Assets/Models/Weather/RainFx/";
    public GameObject? followTarget;

    /// <summary>The next mesh in turn; none when there are none.</summary>
    public Mesh? GetPreGennedMesh() => preGennedMeshes.Count > 0 ? preGennedMeshes[_nextMesh++ % preGennedMeshes.Count] : null;

    public override void OnStart()
    {
        if (isUsedDynamicUpdate)
            _tiles = [.. GetComponentsInChildren<MeshRenderer>().Select(renderer => renderer.Transform)];
    }

    public override void OnFrame() => ArrangeSplashsByTarget();

    /// <summary>Lays the tiles around the one that the target stands on, unless that is the middle one already.</summary>
    public void ArrangeSplashsByTarget()
    {
        if (!followTarget.Exists() || _tiles.Length < TileCount || Array.Exists(_tiles, tile => !tile.Exists()))
            return;
        Vector3 target = followTarget.Transform.Position;
        int center = Array.FindIndex(_tiles, 0, TileCount, tile => IsOver(tile.Position, target));
        if (center == Middle)
            return;
        Vector3 position = center < 0 ? target : _tiles[center].Position;
        for (int i = 0; i < TileCount; i++)
            _tiles[i].Position = new(position.X + (i % Side - 1) * areaSize, target.Y + Above, position.Z + (i / Side - 1) * areaSize);
    }

    private bool IsOver(Vector3 tile, Vector3 point)
        => MathF.Abs(point.X - tile.X) < areaSize / 2f && MathF.Abs(point.Z - tile.Z) < areaSize / 2f;
}
