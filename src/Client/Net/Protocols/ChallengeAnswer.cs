/*
 * Carries the client's reply as message type 3. The fields have no names or tags in the stream, so
 * their order alone tells them apart.
 */
using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>The answer to the challenge: who wants to play.</summary>
public sealed class ChallengeAnswer() : Protocol(type: 3, sizeLimit: 1024, priority: 101)
{
    public Octets userName = new();
    public int reserved;
    public sbyte mode;
    public Octets password = new();
    public Octets deviceInfo = new();

    public override OctetsStream marshal(OctetsStream stream)
        => stream.marshal(userName).marshal(reserved).marshal(mode).marshal(password).marshal(deviceInfo);

    /// <summary>
    /// Must read in exactly the order marshal writes; a field added to one belongs at the same
    /// place in the other.
    /// </summary>
    public override OctetsStream unmarshal(OctetsStream stream)
        => stream.unmarshal(out userName).unmarshal(out reserved).unmarshal(out mode)
            .unmarshal(out password).unmarshal(out deviceInfo);
}
