namespace Engine.Rendering;

/// <summary>How much work drawing may be.</summary>
public static class Quality
{
    /// <summary>Samples a pixel for smooth edges of render textures that the engine makes: 1 (off) to 8.</summary>
    public static int AntiAliasing { get; set => field = Math.Clamp(value, 1, 8); } = 1;

    /// <summary>0: the sun casts no shadows.</summary>
    public static int PixelLightCount { get; set => field = Math.Max(value, 0); } = 4;

    /// <summary>How far from the main camera shadows are drawn.</summary>
    public static float ShadowDistance { get; set; } = 50f;

    /// <summary>Edge of the shadow map in pixels.</summary>
    public static int ShadowMapSize { get; set => field = Math.Clamp(value, 64, 4096); } = 1024;
}
