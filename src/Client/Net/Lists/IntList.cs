using Client.Net.Buffers;

namespace Client.Net.Lists;

public sealed class IntList : MarshalList<int, IntList>
{
    protected override void Write(OctetsStream stream, int item) => stream.marshal_int(item);

    protected override int Read(OctetsStream stream) => stream.unmarshal_int();
}
