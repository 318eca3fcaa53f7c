using Engine.Rendering.Effects;
using Engine.Rendering.Effects.Blurs;
using Engine.Rendering.Effects.Vignettes;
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
    public void CheapBloomAlsoShinesOverEdges()
    {
        ImageEffectBloom bloom = _camera.GameObject.AddComponent<ImageEffectBloom>();
        bloom.Enabled = true;
        Texture2D picture = _drawing.Draw();
        int beside = Edge(picture) - 2;
        Assert.Equal(0, picture.GetPixel(beside, 32).R); // its own switch is off
        bloom.EnableBloom = true;
        Assert.InRange(_drawing.Draw().GetPixel(beside, 32).R, 10, 120);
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

    /// <summary>Also when it is asked for in the frame that adds the component.</summary>
    [Fact]
    public void PlayedBlurGrowsAndGoes()
    {
        ImageEffectRadialBlur blur = _camera.GameObject.AddComponent<ImageEffectRadialBlur>();
        Assert.False(blur.Enabled);
        blur.PlayRadialBlurExr(0.035f, 0.1f, 0.2f); // two frames long
        float[] strengths = [.. Enumerable.Range(0, 4).Select(_ => { _drawing.Draw(); return MathF.Round(blur.currentStrength, 3); })];
        Assert.Equal([0.1f, 0.2f, 0.1f, 0f], strengths);
        Assert.Equal((false, false), (blur.Enabled, blur.EnableRadialBlur));
    }

    [Fact]
    public void RadialBlurSpreadsWhatIsAwayFromItsCentre()
    {
        ImageEffectRadialBlur blur = _camera.GameObject.AddComponent<ImageEffectRadialBlur>();
        blur.PlayRadialBlurExr(1f, 0.4f, 0.4f);
        Texture2D picture = _drawing.Draw();
        Assert.InRange(picture.GetPixel(50, 32).R, 20, 235); // between the edge of the square and where it was pulled to
        Assert.Equal(255, picture.GetPixel(32, 32).R);
    }

    [Fact]
    public void EdgesAreTintedStepByStepAndClearAgain()
    {
        VignetteUpdater updater = _camera.GameObject.AddComponent<VignetteUpdater>();
        Vignette vignette = _camera.GameObject.AddComponent<Vignette>();
        updater.Play(Color.Blue, 0.17f, 20f, 40f);
        List<float> darkness = [];
        for (int i = 0; vignette.Enabled && i < 30; i++)
        {
            bool isTinted = _drawing.Draw().GetPixel(1, 1).B > 0;
            Assert.Equal(vignette.Darkness < 100f, isTinted);
            darkness.Add(vignette.Darkness);
        }
        Assert.Equal([80f, 60f, 40f, 40f, 40f, 40f, 40f, 40f, 60f, 80f, 100f], darkness);
    }

    [Fact]
    public void BlurredPictureForAPanelIsTakenOnceForEachWish()
    {
        ImageEffectUIBlur blur = _camera.GameObject.AddComponent<ImageEffectUIBlur>();
        Assert.Equal(255, _drawing.Draw().GetPixel(32, 32).R); // the camera's own picture stays
        Assert.False(blur.HasImageEffect);
        RenderTexture picture = blur.tempRtLowB!;
        Assert.Equal((32, 32, true), (picture.Width, picture.Height, blur.HasImageEffect));
        _drawing.Draw();
        RenderTexture.Active = picture;
        Texture2D pixels = new(32, 32, mipmaps: false);
        pixels.ReadPixels(new(0f, 0f, 32f, 32f));
        RenderTexture.Active = null;
        Assert.InRange(pixels.GetPixel(16, 16).R, 245, 255);
        Assert.Equal(0, pixels.GetPixel(1, 1).R);
        Assert.InRange(pixels.GetPixel(8, 16).R, 60, 200); // on the edge
        int[] steps = [.. Enumerable.Range(1, 15).Select(x => pixels.GetPixel(x, 16).R - pixels.GetPixel(x - 1, 16).R)];
        Assert.All(steps, step => Assert.InRange(step, 0, 60)); // no stripes beside it
    }

    /// <summary>Where the square begins in a row.</summary>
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

    private static int Edge(Texture2D picture)
        => Enumerable.Range(0, 64).First(x => picture.GetPixel(x, 32).R > 128);

    private sealed class FailingEffect() : StepEffect("Effects/HueSaturationValue")
    {
        public HashSet<RenderTexture> Taken = [];

        public override bool HasImageEffect => true;

        internal override int Shrinking => 2;

        internal override int Prepare(RenderTexture? small)
        {
            Taken.Add(small!);
            throw new InvalidDataException("a bad setting");
        }
    }
}
