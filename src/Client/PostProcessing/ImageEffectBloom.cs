using Engine.Rendering;
using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.PostProcessing;

/// <summary>Lets the bright parts of the picture glow; a cheap kind of <see cref="Bloom"/> for phones.</summary>
[ForScripts]
public sealed class ImageEffectBloom() : StepEffect("Lumivale/MobileBloom")
{
    // The passes of the shader.
    private const int Bright = 0;
    private const int Up = 1;
    private const int Combine = 2;

    private static readonly int GlowId = Shader.PropertyToId("_Bloom12"), ColorId = Shader.PropertyToId("_ColorMix"), SettingsId = Shader.PropertyToId("_Parameter");

    /// <summary>Of the glow; its alpha says how much of that colour is in it.</summary>
    public Color _color = new(0f, 0f, 0f, 0f);

    /// <summary>The more, the darker parts glow too.</summary>
    public float intensity = 0.35f;

    /// <summary>How bright the glow is.</summary>
    public float colorMixBlend = 1f;

    public bool EnableBloom;

    public override bool HasImageEffect => EnableBloom && intensity > 0f && colorMixBlend > 0f;

    protected override int Shrinking => 4;

    public override void OnCreate() => Enabled = EnableBloom = false;

    protected override int Prepare(RenderTexture? small)
    {
        Material material = Material!;
        material.SetVector(ColorId, _color);
        material.SetVector(SettingsId, new(colorMixBlend * 0.25f, 0f, 0f, 1f - intensity));
        RenderTexture half = RenderTexture.GetTemporary(small!.Width, small.Height);
        Graphics.Copy(small, half, material, Bright);
        Graphics.Copy(half, small, material, Up);
        RenderTexture.ReleaseTemporary(half);
        material.SetTexture(GlowId, small);
        return Combine;
    }
}
