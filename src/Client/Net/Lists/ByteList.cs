using Client.Net.Buffers;

namespace Client.Net.Lists;

public sealed class ByteList : MarshalList<byte, ByteList>
{
    protected override void Write(OctetsStream stream, byte item) => stream.marshal_byte(item);

    protected override byte Read(OctetsStream stream) => stream.unmarshal_byte();
}
