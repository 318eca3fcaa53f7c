using Engine.Rendering.Effects;
using Engine.Rendering.Renderers;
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

    /// <remarks>The square is twice as bright as white and is drawn over the blue of another camera.</remarks>
    [Theory, InlineData(false, 0, 0), InlineData(true, 10, 250)]
    public void BrighterThanWhiteShinesWithHdr(bool isHdr, int least, int most)
    {
        Assert.Single(GameObject.FindAll<MeshRenderer>()).SharedMaterial!.Color = Color.White * 2f;
        DrawingFixture.AddCamera(Color.Blue, depth: -1f).CullingMask = 0;
        (_camera.Clear, _camera.AllowsHdr) = (CameraClear.Depth, isHdr);
        Bloom bloom = _camera.GameObject.AddComponent<Bloom>();
        (bloom.Threshold, bloom.SoftKnee) = (1.2f, 0.1f);
        Texture2D picture = _drawing.Draw();
        Assert.Equal(new(255, 255, 255), picture.GetPixel(32, 32));
        Assert.InRange(picture.GetPixel(Edge(picture) - 2, 32).R, least, most);
        Assert.Equal(255, picture.GetPixel(0, 0).B);
    }

    [Fact]
    public void CheapLensPartsRedFromBlueAtEdges()
    {
        _camera.GameObject.AddComponent<ChromaticAberration>().Amount = 0.1f;
        Texture2D picture = _drawing.Draw();
        int edge = Enumerable.Range(0, 64).First(x => picture.GetPixel(x, 32).G > 128);
        Color32 beside = picture.GetPixel(edge - 1, 32);
        Assert.Equal((0, 255), (beside.R, beside.B));
        Assert.Equal((255, 255), (picture.GetPixel(32, 32).R, picture.GetPixel(32, 32).B));
    }

    [Fact]
    public void WavesBendStraightEdges()
    {
        WaveDistortion waves = _camera.GameObject.AddComponent<WaveDistortion>();
        (waves.Strength, waves.Count) = (0.05f, 2f);
        Texture2D picture = _drawing.Draw();
        int[] edges = [.. Enumerable.Range(20, 24).Select(y => Enumerable.Range(0, 64).First(x => picture.GetPixel(x, y).R > 128))];
        Assert.InRange(edges.Max() - edges.Min(), 5, 7); // 64 pixels, a twentieth of them either way
    }

    [Fact]
    public void EffectsThatFailTakeNoNewTexturesEachFrame()
    {
        HashSet<RenderTexture> taken = [];
        for (int i = 0; i < 2; i++)
            _camera.GameObject.AddComponent<FailingEffect>().Taken = taken;
        for (int i = 0; i < 5; i++)
            _drawing.Draw();
        Assert.Single(taken);
    }

    /// <summary>Where the square begins in a row.</summary>
    private static int Edge(Texture2D picture)
        => Enumerable.Range(0, 64).First(x => picture.GetPixel(x, 32).R > 128);

    private sealed class FailingEffect() : StepEffect("Effects/ChromaticAberration")
    {
        public HashSet<RenderTexture> Taken = [];

        public override bool HasImageEffect => true;

        protected internal override int Shrinking => 2;

        protected internal override int Prepare(RenderTexture? small)
        {
            Taken.Add(small!);
            throw new InvalidDataException("a bad setting");
        }
    }
}
