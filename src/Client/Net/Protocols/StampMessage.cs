/*
 * Carries a 64-bit stamp and then a 32-bit value; nothing in the bytes marks the fields, so both
 * directions must keep this order.
 */
using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>A stamp with a value.</summary>
public sealed class StampMessage() : Protocol(type: 162, sizeLimit: 32, priority: 1)
{
    public long stamp64;
    public uint value;

    public override OctetsStream marshal(OctetsStream stream) => stream.marshal(stamp64).marshal(value);

    public override OctetsStream unmarshal(OctetsStream stream)
        => stream.unmarshal(out stamp64).unmarshal(out value);
}
