using Client.Net.Buffers;

namespace Client.Net.Lists;

/// <remarks>A copy of the list shares its buffers.</remarks>
public sealed class OctetsList : MarshalList<Octets, OctetsList>
{
    protected override void Write(OctetsStream stream, Octets item) => stream.marshal_Octets(item);

    protected override Octets Read(OctetsStream stream) => stream.unmarshal_Octets();
}
