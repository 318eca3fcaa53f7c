using Engine.Rendering.Meshes;

namespace Client.Worlds.Skies;

/// <summary>Keeps the boxes of falling rain below it over whatever it follows.</summary>
/// <remarks>The numbers that say how the rain's meshes were made are kept for whoever makes them anew.</remarks>
public sealed class RainManager : ScriptComponent
{
    private int _nextMesh;

    /// <summary>Below 0 the height at which boxes are lifted while nothing is followed.</summary>
    public float minYPosition;

    public int numberOfParticles = 300;
    public float areaSize = 40f;

    /// <summary>The height of a box, and so the way from one to the next.</summary>
    public float areaHeight = 15f;

    /// <summary>Units a second.</summary>
    public float fallingSpeed = 23f;

    public float particleSize = 0.2f, flakeRandom = 0.1f;

    /// <summary>The rain; boxes take them in turn.</summary>
    public List<Mesh> preGennedMeshes = [];

    public string basePath = "Assets/Models/Weather/RainFx";
    public GameObject? followTarget;

    /// <summary>The next mesh in turn; none when there are none.</summary>
    public Mesh? GetPreGennedMesh() => preGennedMeshes.Count > 0 ? preGennedMeshes[_nextMesh++ % preGennedMeshes.Count] : null;

    public override void OnEnable()
    {
        float height = followTarget.Exists() ? followTarget.Transform.Position.Y : 0f;
        foreach (RainBox box in GetComponentsInChildren<RainBox>())
        {
            box.Transform.Position = box.Transform.Position with { Y = height };
            height += areaHeight;
        }
    }

    public override void OnFrame()
    {
        if (followTarget.Exists())
            Transform.Position = followTarget.Transform.Position.Flat();
    }
}
