using Engine.Rendering.Renderers;

namespace Client.Worlds.Skies;

/// <summary>A tile of splashing drops; it is on while it is seen.</summary>
public sealed class RainsplashBox : ScriptComponent
{
    /// <summary>Its place among the nine, for whoever builds the scene.</summary>
    public int index;

    public override void OnStart()
    {
        Transform.LocalRotation = Quaternion.Identity;
        if (Transform.Parent?.GetComponent<RainSplashManager>()?.GetPreGennedMesh() is { } mesh && GetComponent<MeshFilter>() is { } filter)
            filter.SharedMesh = mesh;
        Enabled = false;
    }

    public override void OnVisible() => Enabled = true;

    public override void OnInvisible() => Enabled = false;
}
