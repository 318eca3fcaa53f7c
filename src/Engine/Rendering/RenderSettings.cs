using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;

namespace Engine.Rendering;

/// <summary>The air and the light around everything in the running scene. Each scene begins with the usual ones.</summary>
[ForScripts]
public static class RenderSettings
{
    public static Color AmbientLight { get => Now.AmbientLight; set => Now.AmbientLight = value; }

    public static bool Fog { get => Now.Fog; set => Now.Fog = value; }

    public static FogMode FogMode { get => Now.FogMode; set => Now.FogMode = value; }

    public static Color FogColor { get => Now.FogColor; set => Now.FogColor = value; }

    /// <summary>For the exponential modes.</summary>
    public static float FogDensity { get => Now.FogDensity; set => Now.FogDensity = value; }

    /// <summary>Where linear fog begins.</summary>
    public static float FogStart { get => Now.FogStart; set => Now.FogStart = value; }

    /// <summary>Where linear fog hides everything.</summary>
    public static float FogEnd { get => Now.FogEnd; set => Now.FogEnd = value; }

    /// <summary>Drawn behind everything by cameras that clear to the sky; none: a sky made by the engine.</summary>
    public static Material? Sky { get => Now.Sky; set => Now.Sky = value; }

    private static State Now => World.Current.System<State>();

    private sealed class State : SceneState
    {
        public Color AmbientLight = new(0.42f, 0.46f, 0.55f), FogColor = new(0.72f, 0.8f, 0.88f);
        public bool Fog;
        public FogMode FogMode = FogMode.ExponentialSquared;
        public float FogDensity = 0.01f, FogStart, FogEnd = 300f;
        public Material? Sky;
    }
}
