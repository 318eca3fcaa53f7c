/*
 * Hands MarshalList the stream calls that write and read one byte.
 */
namespace Client.Net.Lists;

public sealed class ByteList() : MarshalList<byte, ByteList>(
    static (stream, item) => stream.marshal_byte(item), static stream => stream.unmarshal_byte());
