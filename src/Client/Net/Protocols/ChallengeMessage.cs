/*
 * Carries the challenge's fields one after another, without tags, so both methods must keep the
 * same order and types.
 */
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

    /// <summary>
    /// The out arguments replace the field values, including the empty buffers set at construction;
    /// if reading fails midway, the fields already read keep their new values.
    /// </summary>
    public override OctetsStream unmarshal(OctetsStream stream)
        => stream.unmarshal(out nonce).unmarshal(out version).unmarshal(out versionInfo)
            .unmarshal(out extraData).unmarshal(out mode).unmarshal(out extraValue);
}
