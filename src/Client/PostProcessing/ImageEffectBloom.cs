using Engine.Rendering;
using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.PostProcessing;

/// <summary>Lets the bright parts of the picture glow; a cheap kind of <see cref="Bloom"/> for phones.</summary>
[ForScripts]
public sealed class ImageEffectBloom() : StepEffect("Lumivale/MobileBloom")
{
    private const int Bright = 0, Up = 1, Combine = 2; // the passes of the shader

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
        material.SetVector("_ColorMix", _color);
        material.SetVector("_Parameter", new(colorMixBlend * 0.25f, 0f, 0f, 1f - intensity));
        RenderTexture half = RenderTexture.GetTemporary(small!.Width, small.Height);
        Graphics.Copy(small, half, material, Bright);
        Graphics.Copy(half, small, material, Up);
        RenderTexture.ReleaseTemporary(half);
        material.SetTexture("_Bloom12", small);
        return Combine;
    }
}
