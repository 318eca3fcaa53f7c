using Client.PostProcessing.Colors;
using Client.PostProcessing.Grading;
using Client.PostProcessing.Vignettes;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.Tests.Rendering;

namespace Client.Tests.PostProcessing;

/// <summary>A camera that sees nothing but its background.</summary>
public sealed class GradingTests : IDisposable
{
    private readonly DrawingFixture _drawing = new();

    public void Dispose() => _drawing.Dispose();

    [Fact]
    public void SettingsAsTheyComeChangeNoColour()
    {
        TonemappingColorGrading grading = AddCamera(new(0.8f, 0.3f, 0.1f)).AddComponent<TonemappingColorGrading>();
        Set(grading, static (ref ColorGradingSettings settings) => { });
        AssertNear(new(204, 77, 26), _drawing.Draw().GetPixel(30, 30));
    }

    [Fact]
    public void NewSettingsAreSeenInTheNextPicture()
    {
        TonemappingColorGrading grading = AddCamera(new(0.8f, 0.3f, 0.1f)).AddComponent<TonemappingColorGrading>();
        Set(grading, static (ref ColorGradingSettings settings) => settings.basics.saturation = 0f);
        AssertNear(new(204, 204, 204), _drawing.Draw().GetPixel(30, 30));
        Set(grading, static (ref ColorGradingSettings settings) => settings.channelMixer.channels = [new(0f, 0f, 1f), new(1f, 0f, 0f), new(0f, 1f, 0f)]);
        AssertNear(new(26, 204, 77), _drawing.Draw().GetPixel(30, 30));
        Set(grading, static (ref ColorGradingSettings settings) => settings.curves.master = AnimationCurve.Linear(0f, 1f, 1f, 0f));
        AssertNear(new(51, 178, 229), _drawing.Draw().GetPixel(30, 30));
    }

    /// <summary>Scripts may set any number.</summary>
    [Theory, InlineData(-1), InlineData(0), InlineData(1), InlineData(2)]
    public void BrightPartsAreTintedInEachMode(int mode)
    {
        ShadowsMidtonesHighlights tints = AddCamera(Color.White).AddComponent<ShadowsMidtonesHighlights>();
        (tints.Mode, tints.Highlights) = ((TintMode)mode, new(1f, 0f, 0f, 0.5f));
        Color32 seen = _drawing.Draw().GetPixel(30, 30);
        Assert.True(seen.R > seen.G, $"{seen}");
    }

    /// <summary>A table that only tints is drawn in a cheaper way than others.</summary>
    [Fact]
    public void RepaintedTableIsSeenInTheNextPicture()
    {
        Texture2D table = Table(static (r, g, b) => new(r, g * 0.5f, b));
        AddCamera(Color.White).AddComponent<TonemappingColorGrading>().SetLUTTexture(table);
        AssertNear(new(255, 128, 255), _drawing.Draw().GetPixel(30, 30));
        table.SetPixels(Table(static (r, g, b) => new(0f, 1f - g, b)).GetPixels());
        table.Apply();
        AssertNear(new(0, 0, 255), _drawing.Draw().GetPixel(30, 30));
    }

    /// <summary>Also when one kind stands there twice, each with values of its own.</summary>
    [Fact]
    public void EffectsThatShareAPassWorkOneAfterTheOther()
    {
        GameObject camera = AddCamera(Color.Red);
        for (int i = 0; i < 2; i++)
        {
            camera.AddComponent<TonemappingColorGrading>().SetLUTTexture(Table(static (r, g, b) => new(b, r, g)));
            if (i == 0)
                AssertNear(new(0, 255, 0), _drawing.Draw().GetPixel(30, 30));
        }
        AssertNear(new(0, 0, 255), _drawing.Draw().GetPixel(30, 30));
        camera.GetComponent<TonemappingColorGrading>()!.SetLUTContribution(0.5f); // half red, half green: then half green, half blue
        Vignette vignette = camera.AddComponent<Vignette>();
        vignette.PlayVignette(Color.White);
        vignette.Darkness = 0f;
        Texture2D picture = _drawing.Draw();
        AssertNear(new(0, 128, 128), picture.GetPixel(32, 32));
        Assert.True(picture.GetPixel(0, 0) is { R: > 150 }, $"{picture.GetPixel(0, 0)}");
    }

    [Theory]
    [InlineData(1f, 1f, 4f, new[] { 0.4f, 0.8f, 0.8f, 0.8f, 0.8f, 0.8f, 0.4f, 0f, 0f })]
    [InlineData(0f, 0f, 2f, new[] { 0.8f, 0.8f, 0.8f, 0.8f, 0f })]
    public void TableFadesInStaysAndGoes(float fadeIn, float fadeOut, float total, float[] contributions)
    {
        GameObject camera = AddCamera(Color.Red);
        TonemappingColorGrading grading = camera.AddComponent<TonemappingColorGrading>();
        ChangeLutContribution change = camera.AddComponent<ChangeLutContribution>();
        change.Init(grading, fadeIn, fadeOut, total);
        change.SetdurationValue(0.8f);
        Assert.Equal(fadeIn > 0f ? 0f : 0.8f, grading.GetLUTContribution()); // a picture may be drawn before the next frame
        foreach (float contribution in contributions)
        {
            _drawing.World.RunFrame(0.5f);
            Assert.Equal(contribution, grading.GetLUTContribution(), 0.001f);
        }
        Assert.False(change.Enabled);
        change.Init(grading, fadeIn, fadeOut, total); // nobody says how much
        _drawing.World.RunFrame(0.5f);
        Assert.Equal(0f, grading.GetLUTContribution());
    }

    private delegate void Change(ref ColorGradingSettings settings);

    private static void Set(TonemappingColorGrading grading, Change change)
    {
        ColorGradingSettings settings = ColorGradingSettings.defaultSettings;
        settings.enabled = true;
        change(ref settings);
        grading.colorGrading = settings;
    }

    private static GameObject AddCamera(Color background) => DrawingFixture.AddCamera(background).GameObject;

    private static Texture2D Table(Func<float, float, float, Color> change)
    {
        Texture2D table = new(256, 16, mipmaps: false);
        for (int x = 0; x < 256; x++)
        {
            for (int y = 0; y < 16; y++)
                table.SetPixel(x, y, change(x % 16 / 15f, y / 15f, x / 16 / 15f));
        }
        table.Apply();
        return table;
    }

    private static void AssertNear(Color32 expected, Color32 actual)
        => Assert.True(Math.Abs(expected.R - actual.R) < 4 && Math.Abs(expected.G - actual.G) < 4 && Math.Abs(expected.B - actual.B) < 4, $"{actual} isn't {expected}");
}
