using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;

namespace Engine.Rendering;

/// <summary>The air and the light around everything in the running scene. Each scene begins with the usual ones.</summary>
[ForScripts]
public static class RenderSettings
{
    private static readonly SceneSetting<Color> Ambient = new(new(0.42f, 0.46f, 0.55f)), AirColor = new(new(0.72f, 0.8f, 0.88f));
    private static readonly SceneSetting<bool> HasFog = new(false);
    private static readonly SceneSetting<FogMode> Mode = new(FogMode.ExponentialSquared);
    private static readonly SceneSetting<float> Density = new(0.01f), Start = new(0f), End = new(300f);
    private static readonly SceneSetting<Material?> SkyMaterial = new(null);

    public static Color AmbientLight { get => Ambient.Value; set => Ambient.Value = value; }

    public static bool Fog { get => HasFog.Value; set => HasFog.Value = value; }

    public static FogMode FogMode { get => Mode.Value; set => Mode.Value = value; }

    public static Color FogColor { get => AirColor.Value; set => AirColor.Value = value; }

    /// <summary>For the exponential modes.</summary>
    public static float FogDensity { get => Density.Value; set => Density.Value = value; }

    /// <summary>Where linear fog begins.</summary>
    public static float FogStart { get => Start.Value; set => Start.Value = value; }

    /// <summary>Where linear fog hides everything.</summary>
    public static float FogEnd { get => End.Value; set => End.Value = value; }

    /// <summary>Drawn behind everything by cameras that clear to the sky; none: a sky made by the engine.</summary>
    public static Material? Sky { get => SkyMaterial.Value; set => SkyMaterial.Value = value; }
}
