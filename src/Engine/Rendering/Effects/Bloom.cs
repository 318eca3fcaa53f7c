using Engine.Rendering.Textures;
using Engine.Scene.Saving;

namespace Engine.Rendering.Effects;

/// <summary>Lets the bright parts in the picture of the camera on its object shine over their edges.</summary>
[ForScripts]
public sealed class Bloom() : ImageEffect("Effects/Bloom")
{
    private const int Bright = 0, Spread = 1, Combine = 2; // the passes of the shader

    private readonly List<RenderTexture> _glows = [];

    /// <summary>How bright a part must be to shine.</summary>
    [Saved]
    public float Threshold { get; set; } = 0.9f;

    /// <summary>How softly that begins, from 0 to 1.</summary>
    [Saved]
    public float SoftKnee { get; set => field = Scalar.Clamp01(value); } = 0.5f;

    /// <summary>How far the light reaches; one more doubles it.</summary>
    [Saved]
    public float Radius { get; set; } = 3f;

    [Saved]
    public float Intensity { get; set => field = MathF.Max(value, 0f); } = 0.8f;

    public override bool HasImageEffect => Intensity > 0f;

    /// <remarks>A chain of downsampled copies of what shines spreads it; each is added to the next larger one.</remarks>
    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        if (Material is not { } material)
            return;
        material.SetVector("_Settings", new(Threshold, Threshold * SoftKnee, Intensity, 0f));
        Add(source, source, Bright);
        for (int steps = Math.Clamp((int)Radius, 1, 8); steps > 0 && _glows[^1].Height > 2; steps--)
            Add(source, _glows[^1], Spread);
        for (int i = _glows.Count - 1; i > 0; i--)
            Join(_glows[i - 1], _glows[i], _glows[i - 1], 1f);
        Join(source, _glows[0], target, Intensity / _glows.Count);
        foreach (RenderTexture glow in _glows)
            RenderTexture.ReleaseTemporary(glow);
        _glows.Clear();
    }

    private void Add(RenderTexture source, RenderTexture from, int pass)
    {
        int shift = _glows.Count + 1;
        _glows.Add(RenderTexture.GetTemporary(Math.Max(source.Width >> shift, 1), Math.Max(source.Height >> shift, 1)));
        Graphics.Copy(from, _glows[^1], Material!, pass);
    }

    private void Join(RenderTexture picture, RenderTexture glow, RenderTexture target, float intensity)
    {
        Material!.SetTexture("_Glow", glow);
        Material.SetVector("_Settings", new(0f, 0f, intensity, 0f));
        Graphics.Copy(picture, target, Material!, Combine);
    }
}
