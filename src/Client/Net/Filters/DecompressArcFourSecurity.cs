/*
 * Undoes RC4 first and unpacks second, the reverse of the order in CompressArcFourSecurity.
 */
using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Decrypts a stream, then decompresses it.</summary>
public sealed class DecompressArcFourSecurity : Security
{
    private readonly Security _cipher;
    private readonly MppcDecompressor _decompressor;

    public DecompressArcFourSecurity() : this(new ArcFourSecurity(), new()) { }

    private DecompressArcFourSecurity(Security cipher, MppcDecompressor decompressor)
        => (_cipher, _decompressor) = (cipher, decompressor);

    public override void SetParameter(Octets key) => _cipher.SetParameter(key);

    /// <summary>
    /// A block may end inside a code; the decompressor keeps those bits for the next call, so
    /// blocks must come in stream order.
    /// </summary>
    public override Octets Update(Octets data) => _decompressor.Update(_cipher.Update(data));

    public override Security Clone() => new DecompressArcFourSecurity(_cipher.Clone(), _decompressor.Clone());
}
