using Client.Res.Bundles;
using Engine.Rendering;
using Engine.Rendering.Lighting;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Fx.Screen;

/// <summary>Caustics: lays the patterns of light that the sun throws through waves over the picture.</summary>
[ForScripts]
public sealed class CausticsImageEffect : ScriptComponent
{
    private const string Asset = "Models/Ocean/Standard Caustics.mat.qvrext";

    /// <summary>Offsets start anew here: times a scale of three decimals, that is a whole number of patterns.</summary>
    private const float OffsetCycle = 1000f;

    private Vector2 _offset0, _offset1;
    private Camera? _camera;

    /// <summary>Loaded from the game's resources unless somebody sets another.</summary>
    [Saved("mat")]
    public Material? CausticsMaterial { get; set; }

    /// <summary>None: the light comes from right above.</summary>
    [Saved("sun")]
    public Light? SunLight { get; set; }

    /// <summary>Where the first pattern drifts, in degrees.</summary>
    [Saved]
    public float PatternAngle0 { get; set => field = Math.Clamp(value, 0f, 360f); }

    /// <summary>Where the second pattern drifts, in degrees.</summary>
    [Saved]
    public float PatternAngle1 { get; set => field = Math.Clamp(value, 0f, 360f); } = 100f;

    [Saved]
    public float PatternSpeed0 { get; set => field = MathF.Max(value, 0f); } = 1f;

    [Saved]
    public float PatternSpeed1 { get; set => field = MathF.Max(value, 0f); } = 0.5f;

    public bool EnableCaustics;

    public override bool HasImageEffect => EnableCaustics && CausticsMaterial.Exists();

    public override void OnCreate() => ResourceCache.AsyncLoadAndUnloadBundle(Asset, syncIO: false, createImmediate: false, asset =>
    {
        if (!CausticsMaterial.Exists())
            CausticsMaterial = asset as Material;
    });

    public override void OnStart()
    {
        _camera = GetComponent<Camera>();
        EnableCaustics = true;
    }

    public override void OnFrame()
    {
        _offset0 = VectorMath.Repeat(_offset0 + VectorMath.DirectionOf(PatternAngle0) * PatternSpeed0 * Clock.FrameTime, OffsetCycle);
        _offset1 = VectorMath.Repeat(_offset1 + VectorMath.DirectionOf(PatternAngle1) * PatternSpeed1 * Clock.FrameTime, OffsetCycle);
    }

    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        if (!HasImageEffect)
            return;
        Material material = CausticsMaterial!;
        if (material.HasProperty("ot_Pattern0") && _camera.Exists())
            Update(material, _camera);
        Graphics.Copy(source, target, material);
    }

    private void Update(Material material, Camera camera)
    {
        material.SetTextureOffset("ot_Pattern0", _offset0 * material.GetTextureScale("ot_Pattern0"));
        material.SetTextureOffset("ot_Pattern1", _offset1 * material.GetTextureScale("ot_Pattern1"));
        Vector3 toSun = SunLight.Exists() ? -SunLight.Transform.Forward : Axis.Up;
        Shader.SetGlobalVector("ot_ViewSpaceUpDir", new(Vector3.TransformNormal(Axis.Up, camera.WorldToCamera), 0f));
        Shader.SetGlobalFloat("ot_ZenithScalar", MathF.Max(toSun.Y, 0f));
        Matrix4x4.Invert(camera.WorldToCamera * camera.Projection, out Matrix4x4 inverse);
        Shader.SetGlobalMatrix("ot_InvViewProj", inverse);
    }
}
