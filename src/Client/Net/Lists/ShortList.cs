/*
 * Hands MarshalList the stream calls for one short per item.
 */
namespace Client.Net.Lists;

public sealed class ShortList() : MarshalList<short, ShortList>(
    static (stream, item) => stream.marshal_short(item), static stream => stream.unmarshal_short());
