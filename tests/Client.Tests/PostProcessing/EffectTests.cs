/*
 * Draws a small scene through a camera with one image effect added and judges the effect by single
 * pixels of the result. A call of Draw renders a frame and also moves timed effects on, so the
 * number of draws between two checks matters. Tests switch an effect on or play it, draw, and
 * compare pixels or the effect's own state. The panel blur is read from its own texture, as it
 * leaves the camera's picture alone.
 */
using Client.PostProcessing;
using Client.PostProcessing.Blurs;
using Client.PostProcessing.Vignettes;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.Tests.Rendering;

namespace Client.Tests.PostProcessing;

/// <summary>A white square on black, 32 pixels wide in the middle of 64.</summary>
public sealed class EffectTests : IDisposable
{
    private readonly DrawingFixture _drawing = new();
    private readonly Camera _camera = DrawingFixture.AddCamera(Color.Black);
    private readonly Transform _square = DrawingFixture.AddQuad(Vector3.Zero, 5f, Color.White).Transform;

    public void Dispose() => _drawing.Dispose();

    [Fact]
    public void EveryShaderOfTheClientCompiles()
    {
        IEnumerable<string> files = typeof(ImageGrab).Assembly.GetManifestResourceNames().Where(name => name.StartsWith("shaders/", StringComparison.Ordinal));
        // The shader's name is the resource name without folder and ending: shaders/X.glsl is
        // looked up as X.
        Assert.All(files, file => Assert.True(_drawing.Device.Supports(Shader.Find(file["shaders/".Length..^".glsl".Length])!)));
    }

    [Fact]
    public void CheapBloomAlsoShinesOverEdges()
    {
        ImageEffectBloom bloom = _camera.GameObject.AddComponent<ImageEffectBloom>();
        bloom.Enabled = true;
        Texture2D picture = _drawing.Draw();
        // Measured before the bloom is switched on, since its glow could shift the edge. The
        // square begins at about column 16, so this is column 14, still black.
        int beside = Edge(picture) - 2;
        Assert.Equal(0, picture.GetPixel(beside, 32).R); // its own switch is off
        bloom.EnableBloom = true;
        Assert.InRange(_drawing.Draw().GetPixel(beside, 32).R, 10, 120);
    }

    [Fact]
    public void PlayedBlurGrowsAndGoes()
    {
        ImageEffectRadialBlur blur = _camera.GameObject.AddComponent<ImageEffectRadialBlur>();
        Assert.False(blur.Enabled);
        blur.PlayRadialBlurExr(0.035f, 0.1f, 0.2f); // two frames long
        // One value for each draw: up to the peak in two frames, then down to 0 in two more.
        // Rounding hides the float error of the steps.
        float[] strengths = [.. Enumerable.Range(0, 4).Select(_ => { _drawing.Draw(); return MathF.Round(blur.currentStrength, 3); })];
        Assert.Equal([0.1f, 0.2f, 0.1f, 0f], strengths);
        // Having run out, the effect switches itself off, both the component and its own flag.
        Assert.Equal((false, false), (blur.Enabled, blur.EnableRadialBlur));

        blur.PlayRadialBlurExr(0.035f, 0.1f, 0.2f);
        _drawing.Draw();
        _drawing.Draw();
        blur.PlayRadialBlurExr(0.035f, 0.1f, 0.2f); // the next blow comes while it is at its strongest
        _drawing.Draw();
        _drawing.Draw();
        // A play that starts at the peak must not add to the strength already reached.
        Assert.Equal(0.2f, blur.currentStrength);
        blur.Enabled = false;

        blur.PlayRadialBlur(1f, 0.1f);
        _drawing.Draw();
        blur.Enabled = false; // halfway: the next one is as long as ever
        blur.PlayRadialBlur(0.035f, 0.1f);
        // Checked before any draw: nothing of the interrupted play, neither its time nor its
        // strength, may carry over.
        Assert.Equal((0f, 0f), (blur.ticktime, blur.currentStrength));

        blur.imageflag = true;
        // Six draws are more than the four that a play of this length took above. With imageflag
        // set the component then stays enabled, and only the played blur ends.
        for (int i = 0; i < 6; i++)
            _drawing.Draw();
        Assert.Equal((true, false), (blur.Enabled, blur.EnableRadialBlur)); // that of the map is seen again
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
        // The updater disables the vignette when it is done, which ends the loop. The limit of 30
        // stops the test if that never happens.
        for (int i = 0; vignette.Enabled && i < 30; i++)
        {
            bool isTinted = _drawing.Draw().GetPixel(1, 1).B > 0;
            Assert.Equal(vignette.Darkness < 100f, isTinted);
            darkness.Add(vignette.Darkness);
        }
        // From 100 down in steps of 20 to the minimum of 40, held there, then back up. At 100 the
        // corner is clear and the vignette goes off.
        Assert.Equal([80f, 60f, 40f, 40f, 40f, 40f, 40f, 40f, 60f, 80f, 100f], darkness);

        updater.Play(Color.Blue, duration: 0f, step: -20f, minimum: 40f);
        _drawing.Draw();
        Assert.False(vignette.Enabled); // else it would get darker and darker
    }

    [Fact]
    public void BlurredPictureForAPanelIsTakenOnceForEachWish()
    {
        ImageEffectUIBlur blur = _camera.GameObject.AddComponent<ImageEffectUIBlur>();
        Assert.Equal(255, _drawing.Draw().GetPixel(32, 32).R); // the camera's own picture stays
        Assert.False(blur.HasImageEffect);
        // Reading this property is the wish itself: HasImageEffect is false before and true after,
        // and the next draw fills the texture. It has half the width and height of the camera's
        // picture.
        RenderTexture picture = blur.tempRtLowB!;
        Assert.Equal((32, 32, true), (picture.Width, picture.Height, blur.HasImageEffect));
        Texture2D pixels = Read();
        Assert.InRange(pixels.GetPixel(16, 16).R, 245, 255);
        Assert.Equal(0, pixels.GetPixel(1, 1).R);
        Assert.InRange(pixels.GetPixel(8, 16).R, 60, 200); // on the edge
        // Differences between neighbouring columns from the left border inwards. None may be
        // negative, so the brightness only rises towards the square, and none may exceed 60, so
        // there is no hard step.
        int[] steps = [.. Enumerable.Range(1, 15).Select(x => pixels.GetPixel(x, 16).R - pixels.GetPixel(x - 1, 16).R)];
        Assert.All(steps, step => Assert.InRange(step, 0, 60)); // no stripes beside it

        foreach (bool isLying in new[] { true, false })
        {
            _square.LocalScale = isLying ? new(5f, 0.3f, 1f) : new(0.3f, 5f, 1f); // two pixels
            // Asks for a new picture; the value itself is not needed, because Read goes on using
            // the texture obtained first.
            _ = blur.tempRtLowB;
            pixels = Read();
            // A cut across the stripe: down a column when it lies, along a row when it stands.
            int[] line = [.. Enumerable.Range(0, 32).Select(i => (int)(isLying ? pixels.GetPixel(16, i) : pixels.GetPixel(i, 16)).R)];
            int top = Array.IndexOf(line, line.Max());
            Assert.InRange(top, 14, 17);
            // Rising up to the brightest pixel and falling after it. A second peak, as from a blur
            // that splits the line in two, would break the order.
            Assert.Equal([.. line[..top].Order(), .. line[top..].OrderDescending()], line); // it is one line still
        }

        Texture2D Read()
        {
            // The draw must come first, as it carries out the wish. The blur's texture is active
            // only while its pixels are read, so that later work does not go to it.
            _drawing.Draw();
            RenderTexture.Active = picture;
            Texture2D read = new(32, 32, mipmaps: false);
            read.ReadPixels(new(0f, 0f, 32f, 32f));
            RenderTexture.Active = null;
            return read;
        }
    }

    /// <summary>Where the square begins in a row.</summary>
    private static int Edge(Texture2D picture)
        => Enumerable.Range(0, 64).First(x => picture.GetPixel(x, 32).R > 128);
}
