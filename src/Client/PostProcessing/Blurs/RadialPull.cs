using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Blurs;

/// <summary>Radial blur of a small picture, for the effects that then lay it over the large one.</summary>
internal static class RadialPull
{
    private const int Pull = 0, Show = 1; // the passes of the shader

    private const float Steps = 4f;

    /// <summary>Blurs the picture and returns the pass that shows it.</summary>
    /// <remarks>Four steps would be seen as four pictures; between each of them the second round puts four more.</remarks>
    public static int Draw(Material material, RenderTexture picture, Vector2 center, float strength, float sharpness, float darkness)
    {
        RenderTexture half = RenderTexture.GetTemporary(picture.Width, picture.Height);
        material.SetVector("_Center", new(center, 0f, 0f));
        Vector4 settings = new(strength, Steps, sharpness * 0.01f, darkness * 0.02f);
        material.SetVector("_Params", settings);
        Graphics.Copy(picture, half, material, Pull);
        material.SetVector("_Params", settings with { X = strength / Steps });
        Graphics.Copy(half, picture, material, Pull);
        material.SetVector("_Params", settings);
        material.SetTexture("_Blurred", picture);
        RenderTexture.ReleaseTemporary(half);
        return Show;
    }
}
