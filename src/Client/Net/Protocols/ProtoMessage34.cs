/*
 * Carries one block of bytes with the same number, limit and priority as GameDataMessage.
 */
using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>A game-data command of the client's own.</summary>
public sealed class ProtoMessage34() : Protocol(type: 34, sizeLimit: 65535, priority: 1)
{
    public Octets data = new();

    public override OctetsStream marshal(OctetsStream stream) => stream.marshal(data);

    public override OctetsStream unmarshal(OctetsStream stream)
    {
        // This call returns the block, so the stream is returned separately.
        data = stream.unmarshal_Octets();
        return stream;
    }
}
