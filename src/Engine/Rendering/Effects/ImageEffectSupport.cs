using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Effects;

/// <summary>What image effects ask of the graphics device.</summary>
public static class ImageEffectSupport
{
    /// <summary>Whether an effect can run; a warning names the first thing that is missing.</summary>
    public static bool CheckSupport(Shader? shader, bool needsDepth, bool needsHalfFloat, Component effect)
    {
        string? warning = shader is not { IsSupported: true } ? "Missing shader for image effect {0}"
            : !Graphics.Device.Supports(RenderTextureFormat.Default) ? "Image effects aren't supported on this device ({0})"
            : needsDepth && !Graphics.Device.Supports(RenderTextureFormat.Depth) ? "Depth textures aren't supported on this device ({0})"
            : needsHalfFloat && !Graphics.Device.Supports(RenderTextureFormat.ARGBHalf) ? "Floating point textures aren't supported on this device ({0})"
            : null;
        if (warning is not null)
            Log.Warning(string.Format(warning, effect));
        return warning is null;
    }

    /// <summary>A material of a shader; none when that is missing or the device can't draw with it.</summary>
    public static Material? CreateMaterial(Shader? shader) => shader is { IsSupported: true } ? new(shader) : null;
}
