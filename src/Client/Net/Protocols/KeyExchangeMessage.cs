/*
 * Carries one side's nonce as a single block of bytes, with priority 101 where game data has 1.
 */
using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>The key exchange: random bytes of one side.</summary>
public sealed class KeyExchangeMessage() : Protocol((int)ServerMessage.KeyExchange, sizeLimit: 32, priority: 101)
{
    public Octets nonce = new();

    public override OctetsStream marshal(OctetsStream stream) => stream.marshal(nonce);

    /// <summary>
    /// Replaces the empty initial buffer.
    /// </summary>
    public override OctetsStream unmarshal(OctetsStream stream) => stream.unmarshal(out nonce);
}
