using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>The server's challenge, with which every connection begins.</summary>
public sealed class ChallengeMessage() : Protocol((int)ServerMessage.Challenge, sizeLimit: 64, priority: 101)
{
    public Octets nonce = new();
    public uint version;
    public Octets versionInfo = new();
    public Octets extraData = new();
    public sbyte mode;
    public uint extraValue;

    public override OctetsStream marshal(OctetsStream stream)
        => stream.marshal(nonce).marshal(version).marshal(versionInfo).marshal(extraData).marshal(mode).marshal(extraValue);

    public override OctetsStream unmarshal(OctetsStream stream)
    {
        nonce = stream.unmarshal_Octets();
        version = stream.unmarshal_uint();
        versionInfo = stream.unmarshal_Octets();
        extraData = stream.unmarshal_Octets();
        mode = stream.unmarshal_sbyte();
        extraValue = stream.unmarshal_uint();
        return stream;
    }
}
