using Client.Net.Buffers;

namespace Client.Net.Lists;

public sealed class ShortList : MarshalList<short, ShortList>
{
    protected override void Write(OctetsStream stream, short item) => stream.marshal_short(item);

    protected override short Read(OctetsStream stream) => stream.unmarshal_short();
}
