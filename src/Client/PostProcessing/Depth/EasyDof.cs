using Engine.Rendering;
using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.PostProcessing.Depth;

/// <summary>Depth of field: blurs what isn't at the focal distance. The camera must make a depth texture.</summary>
[ForScripts]
public sealed class EasyDof() : StepEffect("Hidden/Dof/EasyDOFMax")
{
    private const int Measure = 0, Blur = 1, Show = 2, ShowFocus = 3; // the passes of the shader

    /// <summary>Shows what is blurred, instead of blurring it.</summary>
    public bool visualizeFocus;

    /// <summary>The focal distance, in units of the world.</summary>
    public float focalLength = 10f;

    /// <summary>How far around that they are still sharp, as a part of all that the camera sees; up to 2.</summary>
    public float focalSize = 0.05f;

    /// <summary>How fast things blur beyond that: from 0, not at all, to 1, at once.</summary>
    public float aperture = 0.5f;

    /// <summary>What is sharp, wherever it goes.</summary>
    public Transform? focalTransform;

    /// <summary>The radius of the blur.</summary>
    public float maxBlurSize = 2f;

    /// <summary>Blurs a larger picture, which is finer and slower.</summary>
    public bool highResolution;

    public DofBlurType blurType;

    public DofSampleCount blurSampleCount = DofSampleCount.High;

    /// <summary>Lets what is blurred before the sharp things spread over their edges.</summary>
    public bool nearBlur;

    /// <summary>How much of that there is.</summary>
    public float foregroundOverlap = 1f;

    private Camera? _camera;

    public override bool HasImageEffect => _camera is { HasDepthTexture: true } && (visualizeFocus || aperture > 0f);

    protected override int Shrinking => visualizeFocus ? 0 : highResolution ? 2 : 4;

    public override void OnCreate() => _camera = GetComponent<Camera>();

    protected override int Prepare(RenderTexture? small)
    {
        aperture = MathF.Max(aperture, 0f);
        maxBlurSize = MathF.Max(maxBlurSize, 0.1f);
        focalSize = Math.Clamp(focalSize, 0f, 2f);
        Material material = Material!;
        material.SetVector("_CurveParams", new(1f, focalSize, 1f / (1f - aperture) - 1f, FocalDepth(_camera!)));
        if (visualizeFocus)
            return ShowFocus;
        RenderTexture measured = RenderTexture.GetTemporary(small!.Width, small.Height), across = RenderTexture.GetTemporary(small.Width, small.Height);
        Graphics.Copy(small, measured, material, Measure);
        float width = (highResolution ? maxBlurSize : maxBlurSize * 0.5f) * MathF.Sqrt((int)blurSampleCount + 1);
        for (int i = 0; i <= (int)blurSampleCount; i++, width /= 3f) // each round fills the gaps between the samples of the last one
        {
            Spread(i == 0 ? measured : small, across, new(width, 0f));
            Spread(across, small, new(0f, width));
        }
        RenderTexture.ReleaseTemporary(measured);
        RenderTexture.ReleaseTemporary(across);
        material.SetTexture("_LowRez", small);
        material.SetVector("_Offsets", new(0f, 0f, nearBlur ? foregroundOverlap : 0f, 0f));
        return Show;

        void Spread(RenderTexture source, RenderTexture target, Vector2 direction)
        {
            material.SetVector("_Offsets", new(direction, nearBlur ? 1f : 0f, 0f));
            Graphics.Copy(source, target, material, Blur);
        }
    }

    /// <summary>The focal distance as linear depth: from 0 at the camera to 1 at its far plane.</summary>
    private float FocalDepth(Camera camera)
        => focalTransform.Exists()
            ? camera.WorldToViewportPoint(focalTransform.Position).Z / camera.FarPlane
            : (focalLength - camera.NearPlane) / (camera.FarPlane - camera.NearPlane);
}
