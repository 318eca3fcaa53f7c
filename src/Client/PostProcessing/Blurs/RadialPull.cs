using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Blurs;

/// <summary>Radial blur of a small picture, for the effects that then lay it over the large one.</summary>
internal static class RadialPull
{
    // The passes of the shaders.
    private const int Pull = 0;
    private const int Show = 1;

    private const float Steps = 4f;

    private static readonly int CenterId = Shader.PropertyToId("_Center"), SettingsId = Shader.PropertyToId("_Params"), BlurredId = Shader.PropertyToId("_Blurred");

    /// <summary>Blurs the picture and returns the pass that shows it.</summary>
    /// <remarks>Four steps would be seen as four pictures; between each of them the second round puts four more.</remarks>
    public static int Draw(Material material, RenderTexture picture, Vector2 center, float strength, float sharpness, float darkness)
    {
        RenderTexture half = RenderTexture.GetTemporary(picture.Width, picture.Height);
        material.SetVector(CenterId, new(center, 0f, 0f));
        Vector4 settings = new(strength, Steps, sharpness * 0.01f, darkness * 0.02f);
        material.SetVector(SettingsId, settings);
        Graphics.Copy(picture, half, material, Pull);
        material.SetVector(SettingsId, settings with { X = strength / Steps });
        Graphics.Copy(half, picture, material, Pull);
        material.SetVector(SettingsId, settings);
        material.SetTexture(BlurredId, picture);
        RenderTexture.ReleaseTemporary(half);
        return Show;
    }
}
