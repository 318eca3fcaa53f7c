namespace HLVEngine.Voice;

/// <summary>ADPCM with 4 bits a sample: the difference to the next one, in steps that adapt to the loudness.</summary>
/// <remarks>
/// It counts in whole numbers only, so that every machine hears the same. It is our own, because callers ask for a message's
/// exact size before they compress it; the codecs that packages offer only know it afterwards.
/// </remarks>
internal struct VoiceCoder()
{
    private const int SmallestStep = 127;
    private const int LargestStep = 24576;
    private const int Backwards = 8; // the highest bit of a code; the others say how far

    private int _sample;
    private int _step = SmallestStep;

    /// <summary>What becomes of the step after each width, in parts of 256.</summary>
    private static ReadOnlySpan<short> Growth => [230, 230, 230, 230, 307, 409, 512, 614];

    /// <param name="sample">With 16 bits.</param>
    /// <returns>The code that comes nearest to it.</returns>
    public int Encode(int sample)
    {
        int difference = sample - _sample;
        int width = Math.Min(Math.Abs(difference) * 4 / _step, Backwards - 1);
        int code = difference < 0 ? width | Backwards : width;
        Decode(code);
        return code;
    }

    /// <returns>The next sample, with 16 bits.</returns>
    public int Decode(int code)
    {
        int width = code & (Backwards - 1);
        int difference = (2 * width + 1) * _step / 8;
        _sample = Math.Clamp((code & Backwards) == 0 ? _sample + difference : _sample - difference, short.MinValue, short.MaxValue);
        _step = Math.Clamp(_step * Growth[width] / 256, SmallestStep, LargestStep);
        return _sample;
    }
}
