/*
 * Carries buffers, each written with marshal_Octets and read back in turn with unmarshal_Octets.
 */
namespace Client.Net.Lists;

public sealed class TypedArrayList : MarshalList<Octets>
{
    protected override void Write(OctetsStream stream, Octets item) => stream.marshal_Octets(item);

    protected override Octets Read(OctetsStream stream) => stream.unmarshal_Octets();
}
