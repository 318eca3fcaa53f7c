namespace Client.Chat.Patterns;

/// <summary>The characters with which a text has to begin for a pattern to match it.</summary>
/// <remarks>Most patterns of a grammar don't fit most characters, and this tells without trying.</remarks>
internal readonly record struct PegStart
{
    private const int Ascii = 128;

    private readonly ulong _low, _high; // a bit for each ASCII character; what holds a UInt128 can't be compiled ahead
    private readonly bool _others, _nothing;

    private PegStart(ulong low, ulong high, bool others, bool nothing) => (_low, _high, _others, _nothing) = (low, high, others, nothing);

    /// <summary>Any character, or none at all.</summary>
    public static PegStart Anything { get; } = new(ulong.MaxValue, ulong.MaxValue, others: true, nothing: true);

    public static PegStart AnyCharacter { get; } = new(ulong.MaxValue, ulong.MaxValue, others: true, nothing: false);

    public static PegStart operator |(PegStart left, PegStart right)
        => new(left._low | right._low, left._high | right._high, left._others || right._others, left._nothing || right._nothing);

    public static PegStart Of(ReadOnlySpan<char> characters)
    {
        PegStart start = default;
        foreach (char character in characters)
            start |= Range(character, character);
        return start;
    }

    public static PegStart Range(char from, char to)
    {
        ulong low = 0, high = 0;
        for (int character = from; character <= to && character < Ascii; character++)
        {
            if (character < 64)
                low |= 1ul << character;
            else
                high |= 1ul << (character - 64);
        }
        return new(low, high, to >= Ascii && from <= to, nothing: false);
    }

    /// <summary>What this start and another pattern after it begin with.</summary>
    public PegStart Then(PegStart next) => _nothing ? this | next : this;

    public bool Fits(string subject, int position)
    {
        if (position >= subject.Length)
            return _nothing;
        char next = subject[position];
        return next < Ascii ? ((next < 64 ? _low >> next : _high >> (next - 64)) & 1) != 0 : _others;
    }
}
