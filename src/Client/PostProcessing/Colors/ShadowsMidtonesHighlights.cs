using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Colors;

/// <summary>Tints what is dark, between and bright in the picture. The alpha of a colour is its strength.</summary>
[ForScripts]
public sealed class ShadowsMidtonesHighlights() : StepEffect("Lumivale/ShadowsMidtonesHighlights")
{
    public TintMode Mode;

    public Color Shadows = new(1f, 1f, 1f, 0.5f);

    public Color Midtones = new(1f, 1f, 1f, 0.5f);

    public Color Highlights = new(1f, 1f, 1f, 0.5f);

    /// <summary>How much of it all is seen.</summary>
    public float Amount = 1f;

    public Shader? Shader => shader;

    public override bool HasImageEffect => Amount > 0f;

    protected override int Prepare(RenderTexture? small)
    {
        Material!.SetVector("_Shadows", (Vector4)Shadows * (Shadows.A * 2f));
        Material.SetVector("_Midtones", Weighted(Midtones, Midtones.A));
        Material.SetVector("_Highlights", Weighted(Highlights, Highlights.A));
        Material.SetFloat("_Amount", Amount);
        return Math.Clamp((int)Mode, 0, Material.PassCount - 1);
    }

    /// <summary>A tint of some strength; the darker its colour, the stronger it has to be.</summary>
    internal static Color Weighted(Color color, float strength)
        => color * ((2f - (0.299f * color.R + 0.587f * color.G + 0.114f * color.B)) * strength * 2f);
}
