using Client.PostProcessing.Depth;
using Engine.Rendering;
using Engine.Rendering.Effects;
using Engine.Rendering.Lighting;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.Tests.Rendering;

namespace Client.Tests.PostProcessing;

/// <summary>A near square on the left, a far one on the right, both half as high as the picture.</summary>
public sealed class DepthEffectTests : IDisposable
{
    private readonly DrawingFixture _drawing = new();
    private readonly Camera _camera = DrawingFixture.AddCamera(Color.Black);

    public DepthEffectTests()
    {
        _camera.FarPlane = 100f;
        _camera.GameObject.AddComponent<EnableDepthBuffer>();
        DrawingFixture.AddQuad(new(-2.5f, 0f, 0f), 5f, Color.White); // 10 from the camera
        DrawingFixture.AddQuad(new(2.5f, 0f, 50f), 5f, Color.White); // 60
    }

    public void Dispose() => _drawing.Dispose();

    [Theory, InlineData(true), InlineData(false)]
    public void FogHidesWhatIsFar(bool isOrthographic)
    {
        (RenderSettings.FogMode, RenderSettings.FogStart, RenderSettings.FogEnd, RenderSettings.FogColor) = (FogMode.Linear, 10f, 110f, Color.Blue);
        _camera.IsOrthographic = isOrthographic;
        _camera.FieldOfView = 12f; // sees the far square in the middle, too
        DepthFog fog = _camera.GameObject.AddComponent<DepthFog>();
        (fog.Enabled, fog.heightFog) = (true, false);
        Texture2D picture = _drawing.Draw();
        Assert.InRange(picture.GetPixel(isOrthographic ? 16 : 2, 32).R, 250, 255);
        Assert.InRange(picture.GetPixel(40, 32).R, 118, 138); // half way into the fog
        Assert.Equal(255, picture.GetPixel(40, 32).B);
    }

    /// <summary>A thousand units of way through water that thickens downwards hide everything; above it the air is clear.</summary>
    [Fact]
    public void FogLiesBelowItsHeight()
    {
        (RenderSettings.FogMode, RenderSettings.FogDensity, RenderSettings.FogColor) = (FogMode.Exponential, 0.1f, Color.Blue);
        DepthFog fog = _camera.GameObject.AddComponent<DepthFog>();
        (fog.Enabled, fog.distanceFog, fog.height) = (true, false, 0f);
        Texture2D picture = _drawing.Draw();
        Assert.Equal(255, picture.GetPixel(48, 40).R);
        Assert.InRange(picture.GetPixel(48, 20).R, 0, 60);
    }

    [Theory, InlineData(10f, 1), InlineData(60f, 1), InlineData(60f, 4)]
    public void OnlyWhatTheCameraLooksAtIsSharp(float focalLength, int antiAliasing)
    {
        Quality.AntiAliasing = antiAliasing;
        EasyDof lens = _camera.GameObject.AddComponent<EasyDof>();
        (lens.focalLength, lens.focalSize, lens.aperture) = (focalLength, 0.02f, 0.9f);
        Texture2D picture = _drawing.Draw();
        int near = picture.GetPixel(12, 46).R, far = picture.GetPixel(52, 46).R; // just inside the upper edges
        Assert.Equal(255, focalLength == 10f ? near : far);
        Assert.InRange(focalLength == 10f ? far : near, 60, 240);
        Assert.Equal((2f, 0.1f), (Limited(lens).focalSize, lens.maxBlurSize));
    }

    private EasyDof Limited(EasyDof lens)
    {
        (lens.focalSize, lens.maxBlurSize) = (3f, 0.05f);
        _drawing.Draw();
        return lens;
    }
}
