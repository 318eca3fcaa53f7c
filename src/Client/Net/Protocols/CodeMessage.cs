/*
 * Carries one signed byte, which marshal writes and unmarshal reads back, so a code lies between
 * -128 and 127.
 */
using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>A code and nothing more.</summary>
public sealed class CodeMessage() : Protocol(type: 90, sizeLimit: 16, priority: 0)
{
    public sbyte code;

    public override OctetsStream marshal(OctetsStream stream) => stream.marshal(code);

    public override OctetsStream unmarshal(OctetsStream stream) => stream.unmarshal(out code);
}
