using Engine.Rendering.Lighting;
using Engine.Rendering.Views;

namespace Engine.Rendering.Drawing;

/// <summary>Puts together what all draws of a camera have in common.</summary>
internal static class FrameDataFactory
{
    /// <summary>Seconds: all sines whose speed has up to three decimals begin anew then.</summary>
    private const double TimeCycle = 2000d * Math.PI;

    public static FrameData For(Camera camera, Light? sun, SunShadow shadow)
    {
        Matrix4x4 viewProjection = camera.WorldToCamera * camera.Projection;
        Matrix4x4.Invert(viewProjection, out Matrix4x4 inverse);
        FrameData frame = new()
        {
            ViewProjection = viewProjection,
            View = camera.WorldToCamera,
            InverseViewProjection = inverse,
            ShadowMatrix = shadow.WorldToTexture,
            CameraPosition = new(camera.Transform.Position, 1f),
            Planes = new(camera.NearPlane, camera.FarPlane, camera.Projection.M33, camera.Projection.M43),
            TargetSize = SizeOf(camera.PixelRect.Size),
            Time = TimeNow(),
            AmbientLight = RenderSettings.AmbientLight,
            SunDirection = sun is null ? default : new(-sun.Transform.Forward, shadow.StrengthOf(sun)),
            SunColor = sun is null ? default : sun.Color * sun.Intensity,
            FogColor = RenderSettings.FogColor,
        };
        (frame.FogFactors, float constant) = FogOfScene();
        frame.FogAndShadow = new(constant, Quality.ShadowDistance, 1f / Quality.ShadowMapSize, 0f);
        return frame;
    }

    /// <summary>Positions are pixels of the screen, from its lower left corner.</summary>
    public static FrameData ForOverlay()
    {
        Vector2 size = Graphics.WholeOf(null).Size;
        Matrix4x4 projection = Projections.Orthographic(0f, size.X, 0f, size.Y, -1000f, 1000f);
        Matrix4x4.Invert(projection, out Matrix4x4 inverse);
        return new()
        {
            ViewProjection = projection,
            View = Matrix4x4.Identity,
            InverseViewProjection = inverse,
            TargetSize = SizeOf(size),
            Time = TimeNow(),
        };
    }

    private static Vector4 SizeOf(Vector2 size) => new(size, 1f / MathF.Max(size.X, 1f), 1f / MathF.Max(size.Y, 1f));

    /// <remarks>Time that grows for days would get too rough for smooth waves; the first number runs slowly enough to go on.</remarks>
    private static Vector4 TimeNow()
    {
        float time = (float)(Clock.ExactTime % TimeCycle);
        return new(Clock.Time / 20f, time, time * 2f, time * 3f);
    }

    /// <summary>
    /// All modes share one formula for how much shows through at a distance d:
    /// exp2(-(x·d + y·d²)) · z + w·d + constant.
    /// </summary>
    private static (Vector4 Factors, float Constant) FogOfScene()
    {
        const float Log2OfE = 1.442695f;
        float density = RenderSettings.FogDensity, start = RenderSettings.FogStart, end = RenderSettings.FogEnd;
        float slope = 1f / MathF.Max(end - start, 0.001f);
        return RenderSettings.FogMode switch
        {
            FogMode.Linear => (new(0f, 0f, 0f, -slope), end * slope),
            FogMode.Exponential => (new(density * Log2OfE, 0f, 1f, 0f), 0f),
            _ => (new(0f, density * density * Log2OfE, 1f, 0f), 0f),
        };
    }
}
