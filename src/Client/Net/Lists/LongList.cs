/*
 * Hands MarshalList the stream calls for one long per item.
 */
namespace Client.Net.Lists;

public sealed class LongList() : MarshalList<long, LongList>(
    static (stream, item) => stream.marshal_long(item), static stream => stream.unmarshal_long());
