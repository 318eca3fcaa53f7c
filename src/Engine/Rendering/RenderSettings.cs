using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;

namespace Engine.Rendering;

/// <summary>The air and the light around everything in the running scene.</summary>
public static class RenderSettings
{
    public static Color AmbientLight { get; set; } = new(0.42f, 0.46f, 0.55f);

    public static bool Fog { get; set; }

    public static FogMode FogMode { get; set; } = FogMode.ExponentialSquared;

    public static Color FogColor { get; set; } = new(0.72f, 0.8f, 0.88f);

    /// <summary>For the exponential modes.</summary>
    public static float FogDensity { get; set; } = 0.01f;

    /// <summary>Where linear fog begins.</summary>
    public static float FogStart { get; set; }

    /// <summary>Where linear fog hides everything.</summary>
    public static float FogEnd { get; set; } = 300f;

    /// <summary>Drawn behind everything by cameras that clear to the sky; none: a sky made by the engine.</summary>
    public static Material? Sky { get; set; }
}
