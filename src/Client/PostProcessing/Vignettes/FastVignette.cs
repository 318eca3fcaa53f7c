using Engine.Rendering.Effects;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Vignettes;

/// <summary>Tints the edges of the picture for as long as its darkness is above 0.</summary>
[ForScripts]
public sealed class FastVignette() : StepEffect(EdgeTint.Shader)
{
    public Color Color = Color.Black;

    /// <summary>In fractions of the screen.</summary>
    public Vector2 Center = new(0.5f);

    public float Sharpness = 10f;

    /// <summary>0: no tint; 15 is a clear one, 50 nearly a full one.</summary>
    public float Darkness;

    public override bool HasImageEffect => Darkness > 0f;

    protected override int Prepare(RenderTexture? small)
        => EdgeTint.Prepare(Material!, Color, Center, Sharpness, 100f * MathF.Exp(-Darkness / 15f), shape: 0);
}
