using Client.Net.Buffers;

namespace Client.Net.Lists;

public sealed class LongList : MarshalList<long, LongList>
{
    protected override void Write(OctetsStream stream, long item) => stream.marshal_long(item);

    protected override long Read(OctetsStream stream) => stream.unmarshal_long();
}
