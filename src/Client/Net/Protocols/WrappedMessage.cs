using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>A wrapper around another message.</summary>
public sealed class WrappedMessage() : Protocol(Number, sizeLimit: 65536, priority: 1)
{
    public const int Number = 56;

    /// <summary>The other message behind its length.</summary>
    public Octets data = new();
    public uint value;

    public override OctetsStream marshal(OctetsStream stream) => stream.marshal(data).marshal(value);

    public override OctetsStream unmarshal(OctetsStream stream)
        => stream.unmarshal(out data).unmarshal(out value);
}
