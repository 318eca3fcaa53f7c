/*
 * Hands MarshalList the stream calls for one int per item.
 */
namespace Client.Net.Lists;

public sealed class IntList() : MarshalList<int, IntList>(
    static (stream, item) => stream.marshal_int(item), static stream => stream.unmarshal_int());
