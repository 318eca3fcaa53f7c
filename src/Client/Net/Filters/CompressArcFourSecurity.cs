/*
 * Packs each block and then encrypts it, in that order because RC4 output has no repetitions left
 * for the compressor to find.
 */
using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Compresses each block so that it can be sent at once, then encrypts it.</summary>
public sealed class CompressArcFourSecurity : Security
{
    private readonly Security _cipher;
    private readonly MppcCompressor _compressor;

    public CompressArcFourSecurity() : this(new ArcFourSecurity(), new()) { }

    private CompressArcFourSecurity(Security cipher, MppcCompressor compressor)
        => (_cipher, _compressor) = (cipher, compressor);

    public override void SetParameter(Octets key) => _cipher.SetParameter(key);

    /// <summary>
    /// Final closes a chunk on every call, whereas the compressor's Update would hold bytes back
    /// until its 8 KB history is full.
    /// </summary>
    public override Octets Update(Octets data) => _cipher.Update(_compressor.Final(data));

    public override Security Clone() => new CompressArcFourSecurity(_cipher.Clone(), _compressor.Clone());
}
