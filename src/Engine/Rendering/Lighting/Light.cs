using Engine.Scene.Saving;

namespace Engine.Rendering.Lighting;

/// <summary>A directional light, the sun of a scene: shines along its object's forward direction on everything.</summary>
/// <remarks>
/// Each camera has one. Models that are shown beside the scene can have their own, by layers that the scene's camera
/// doesn't see.
/// </remarks>
[ForScripts]
public sealed class Light : Behaviour, IListed<Light>
{
    [Saved]
    public Color Color { get; set; } = Color.White;

    [Saved]
    public float Intensity { get; set; } = 1f;

    /// <summary>The layers that it lights, a bit each.</summary>
    [Saved]
    public int CullingMask { get; set; } = Layers.All;

    [Saved]
    public bool CastsShadows { get; set; } = true;

    /// <summary>How dark shadows are, 0 to 1.</summary>
    [Saved]
    public float ShadowStrength { get; set; } = 0.8f;

    /// <summary>The light that reaches most of some layers; among equals the one that was made for them, then the brightest.</summary>
    /// <param name="layers">What a camera sees, a bit each.</param>
    internal static Light? SunOf(int layers)
    {
        if (layers == 0) // the sky alone, which belongs to the whole scene
            layers = Layers.All;
        Light? sun = null;
        (int Lit, int Others, float Intensity) best = default;
        foreach (Light light in World.Active<Light>())
        {
            int lit = BitOperations.PopCount((uint)(light.CullingMask & layers));
            (int, int, float) rank = (lit, -BitOperations.PopCount((uint)(light.CullingMask & ~layers)), light.Intensity);
            if (lit > 0 && (sun is null || rank.CompareTo(best) > 0))
                (sun, best) = (light, rank);
        }
        return sun;
    }
}
