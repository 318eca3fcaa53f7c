namespace Client.Chat.Patterns;

/// <summary>The characters with which a text has to begin for a pattern to match it.</summary>
/// <remarks>Most patterns of a grammar don't fit most characters, and this tells without trying.</remarks>
internal readonly record struct PegStart
{
    private const int Ascii = 128;

    private readonly UInt128 _ascii;
    private readonly bool _others, _nothing;

    private PegStart(UInt128 ascii, bool others, bool nothing) => (_ascii, _others, _nothing) = (ascii, others, nothing);

    /// <summary>Any character, or none at all.</summary>
    public static PegStart Anything { get; } = new(UInt128.MaxValue, others: true, nothing: true);

    public static PegStart AnyCharacter { get; } = new(UInt128.MaxValue, others: true, nothing: false);

    public static PegStart operator |(PegStart left, PegStart right)
        => new(left._ascii | right._ascii, left._others || right._others, left._nothing || right._nothing);

    public static PegStart Of(ReadOnlySpan<char> characters)
    {
        PegStart start = default;
        foreach (char character in characters)
            start |= Range(character, character);
        return start;
    }

    public static PegStart Range(char from, char to)
    {
        UInt128 ascii = 0;
        for (int character = from; character <= to && character < Ascii; character++)
            ascii |= UInt128.One << character;
        return new(ascii, to >= Ascii && from <= to, nothing: false);
    }

    /// <summary>What this start and another pattern after it begin with.</summary>
    public PegStart Then(PegStart next) => _nothing ? this | next : this;

    public bool Fits(string subject, int position)
    {
        if (position >= subject.Length)
            return _nothing;
        char next = subject[position];
        return next < Ascii ? (_ascii >> next & UInt128.One) != 0 : _others;
    }
}
