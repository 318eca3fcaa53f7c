namespace Engine.Rendering;

/// <summary>How much work drawing may be: up to the graphics device and the player, whatever world runs.</summary>
[ForScripts]
public static class Quality
{
    /// <summary>Multisampling (MSAA) of render textures that the engine makes: 1 (off) to 8 samples a pixel.</summary>
    public static int AntiAliasing { get; set => field = Math.Clamp(value, 1, 8); } = 1;

    /// <summary>0: the sun casts no shadows.</summary>
    public static int PixelLightCount { get; set => field = Math.Max(value, 0); } = 4;

    /// <summary>Whether shadows get soft edges.</summary>
    public static bool SoftShadows { get; set; }

    /// <summary>How far from the main camera shadows are drawn.</summary>
    public static float ShadowDistance { get; set; } = 50f;

    /// <summary>Edge of the shadow map in pixels.</summary>
    public static int ShadowMapSize { get; set => field = Math.Clamp(value, 64, 4096); } = 2048; // with less, edges on walls get saw teeth

    /// <summary>Sets everything to what looks best, or to what a software renderer can manage.</summary>
    public static void Set(bool isHigh)
    {
        AntiAliasing = isHigh ? 4 : 1;
        SoftShadows = isHigh;
    }
}
