using Engine.Rendering.Effects;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Engine.Tests.Rendering;

/// <summary>A white square on black, 32 pixels wide in the middle of 64.</summary>
public sealed class EffectTests : IDisposable
{
    private readonly DrawingFixture _drawing = new();
    private readonly Camera _camera = DrawingFixture.AddCamera(Color.Black);

    public EffectTests() => DrawingFixture.AddQuad(Vector3.Zero, 5f, Color.White);

    public void Dispose() => _drawing.Dispose();

    [Theory]
    [InlineData(0f, 255, 0)]
    [InlineData(1f, 250, 20)]
    public void BlurSoftensEdges(float amount, int inside, int outside)
    {
        GaussianBlur blur = _camera.GameObject.AddComponent<GaussianBlur>();
        (blur.Amount, blur.Passes, blur.Downscaling) = (amount, 2, 2f);
        Texture2D picture = _drawing.Draw();
        int edge = Edge(picture);
        Assert.InRange(picture.GetPixel(32, 32).R, inside, 255);
        Assert.InRange(picture.GetPixel(edge - 2, 32).R, outside, outside == 0 ? 0 : 127);
        Assert.InRange(picture.GetPixel(2, 2).R, 0, 3);
    }

    [Theory]
    [InlineData(0.5f, 10)]
    [InlineData(1.5f, 0)]
    public void BrightPartsShineOverTheirEdges(float threshold, int shine)
    {
        Bloom bloom = _camera.GameObject.AddComponent<Bloom>();
        (bloom.Threshold, bloom.SoftKnee) = (threshold, 0.1f);
        Texture2D picture = _drawing.Draw();
        Assert.Equal(255, picture.GetPixel(32, 32).R);
        Assert.InRange(picture.GetPixel(Edge(picture) - 2, 32).R, shine, shine == 0 ? 0 : 250);
    }

    /// <summary>Where the square begins in a row.</summary>
    private static int Edge(Texture2D picture)
        => Enumerable.Range(0, 64).First(x => picture.GetPixel(x, 32).R > 128);
}
