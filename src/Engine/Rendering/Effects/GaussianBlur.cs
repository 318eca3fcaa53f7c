using Engine.Rendering.Textures;
using Engine.Scene.Saving;

namespace Engine.Rendering.Effects;

/// <summary>Blurs the picture of the camera on its object.</summary>
[ForScripts]
public sealed class GaussianBlur() : ImageEffect("Effects/Blur")
{
    /// <summary>From 0 for none to 1 for as much as there is.</summary>
    [Saved]
    public float Amount { get; set => field = Scalar.Clamp01(value); } = 1f;

    /// <summary>How often the picture is blurred; more is softer and slower.</summary>
    [Saved]
    public int Passes { get; set; } = 3;

    /// <summary>By how much the picture is made smaller for that, at the full amount.</summary>
    [Saved]
    public float Downscaling { get; set => field = MathF.Max(value, 1f); } = 4f;

    public override bool HasImageEffect => Amount > 0f && Passes > 0;

    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        if (Material is not { } material)
            return;
        float smaller = Scalar.LerpClamped(1f, Downscaling, Amount);
        int width = Math.Max((int)(source.Width / smaller), 1), height = Math.Max((int)(source.Height / smaller), 1);
        RenderTexture blurred = RenderTexture.GetTemporary(width, height), half = RenderTexture.GetTemporary(width, height);
        Graphics.Copy(source, blurred);
        for (int i = 0; i < Passes; i++)
        {
            material.SetVector("_Step", new(Amount, 0f, 0f, 0f));
            Graphics.Copy(blurred, half, material);
            material.SetVector("_Step", new(0f, Amount, 0f, 0f));
            Graphics.Copy(half, blurred, material);
        }
        Graphics.Copy(blurred, target);
        RenderTexture.ReleaseTemporary(half);
        RenderTexture.ReleaseTemporary(blurred);
    }
}
