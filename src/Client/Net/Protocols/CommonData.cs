using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>Bytes as they are: every received frame, and every message that scripts have built.</summary>
public sealed class CommonData(int type) : Protocol(type, sizeLimit: 65536, priority: 1)
{
    private OctetsStream? _data;

    /// <param name="type">The message's number.</param>
    /// <param name="data">Shared, not copied.</param>
    public CommonData(int type, OctetsStream data) : this(type) => _data = data;

    /// <exception cref="InvalidOperationException">There is none yet.</exception>
    public OctetsStream GetData() => _data ?? throw new InvalidOperationException("the message has no data");

    /// <summary>Reads another message from a received frame, behind its header.</summary>
    /// <returns>That message.</returns>
    public Protocol Open(Protocol message)
    {
        OctetsStream data = GetData();
        data.position(HeaderSize);
        message.unmarshal(data);
        return message;
    }

    public override Protocol Clone() => throw new NotSupportedException("CommonData can't Clone");

    public override OctetsStream marshal(OctetsStream stream)
    {
        stream.Append(GetData().Span);
        return stream;
    }

    /// <summary>Takes the stream itself.</summary>
    public override OctetsStream unmarshal(OctetsStream stream) => _data = stream;
}
