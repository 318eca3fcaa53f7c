/*
 * Carries long values, each written with marshal_long and read back in turn with unmarshal_long.
 */
using Client.Net.Buffers;

namespace Client.Net.Lists;

public sealed class ProtoArrayListEx : MarshalList<long, ProtoArrayListEx>
{
    protected override void Write(OctetsStream stream, long item) => stream.marshal_long(item);

    protected override long Read(OctetsStream stream) => stream.unmarshal_long();
}
