namespace Engine.Rendering.Renderers;

/// <summary>What a <see cref="LodGroup"/> shows down to a size on the screen.</summary>
[ForScripts]
public sealed class LodLevel
{
    /// <summary>The smallest height, as a fraction of the picture's.</summary>
    public float ScreenHeight;

    public Renderer?[] Renderers = [];
}
