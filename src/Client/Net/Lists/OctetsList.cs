using Client.Net.Buffers;

namespace Client.Net.Lists;

/// <remarks>A copy of the list shares its buffers.</remarks>
public sealed class OctetsList() : MarshalList<Octets, OctetsList>(
    static (stream, item) => stream.marshal_Octets(item), static stream => stream.unmarshal_Octets());
