using Packer.Sounds;

namespace Client.Tests.Tools;

public sealed class InstrumentTests
{
    [Theory, InlineData(73.42f), InlineData(196f), InlineData(440f), InlineData(587.33f)]
    public void StringsAreInTuneAndDieAway(float frequency)
    {
        float[] sound = [.. Instruments.String(frequency, 1.5f, 0.62f)];

        const float step = 1.006f; // a tenth of a semitone
        float strength = StrengthOf(frequency, sound);
        Assert.True(strength > StrengthOf(frequency * step, sound), "too high");
        Assert.True(strength > StrengthOf(frequency / step, sound), "too low");
        Assert.Equal(0f, sound[^1], 0.001f);
    }

    [Fact]
    public void BellThatIsCutShortDoesNotClick() => Assert.Equal(0f, Instruments.Bell(880f, 0.5f).Last(), 0.001f);

    /// <summary>How much of a tone is in a sound.</summary>
    private static float StrengthOf(float frequency, float[] sound)
    {
        Vector2 sum = Vector2.Zero;
        for (int i = 0; i < sound.Length; i++)
        {
            (float sine, float cosine) = MathF.SinCos(MathF.Tau * (i * frequency / Recording.Rate % 1f));
            sum += new Vector2(sine, cosine) * sound[i];
        }
        return sum.Length();
    }
}
