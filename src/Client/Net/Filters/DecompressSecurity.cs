using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Unpacks a compressed stream. It takes a key as all filters do, but needs none.</summary>
public sealed class DecompressSecurity : Security
{
    private readonly MppcDecompressor _decompressor;

    public DecompressSecurity() : this(new()) { }

    private DecompressSecurity(MppcDecompressor decompressor) => _decompressor = decompressor;

    public override Octets Update(Octets data) => _decompressor.Update(data);

    public override Security Clone() => new DecompressSecurity(_decompressor.Clone());
}
