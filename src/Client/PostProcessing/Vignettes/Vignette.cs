using Engine.Rendering.Effects;
using Engine.Rendering.Textures;

namespace Client.PostProcessing.Vignettes;

/// <summary>Tints the edges of the picture.</summary>
[ForScripts]
public sealed class Vignette() : StepEffect(EdgeTint.Shader)
{
    /// <summary>In fractions of the screen.</summary>
    public Vector2 Center = new(0.5f);

    public float Sharpness = 200f;

    /// <summary>100: no tint; 0 and below: a full one.</summary>
    public float Darkness = -100f;

    public Color _Color = Color.Black;

    /// <summary>0: a circle stays clear; 1: the tint follows the edges of the screen.</summary>
    public int Sharptype;

    public bool EnableVignette;

    public override bool HasImageEffect => EnableVignette && Darkness < 100f;

    public void PlayVignette(Color color) => Show(color, shape: 0, sharpness: 200f);

    public void PlayVignette2(Color color) => Show(color, shape: 1, sharpness: -50f);

    public override void OnCreate() => Enabled = EnableVignette = false;

    protected override int Prepare(RenderTexture? small)
        => EdgeTint.Prepare(Material!, _Color, Center, Sharpness, Darkness, Sharptype);

    private void Show(Color color, int shape, float sharpness)
    {
        (_Color, Sharptype, Sharpness, Darkness) = (color, shape, sharpness, 100f);
        Enabled = EnableVignette = true;
    }
}
