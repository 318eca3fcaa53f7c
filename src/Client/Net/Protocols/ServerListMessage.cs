using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>The directory's answer: the list of servers, and beside it the texts of the version files.</summary>
public sealed class ServerListMessage() : Protocol(Number, sizeLimit: 32768, priority: 1)
{
    public const int Number = 7101;

    /// <summary>The list as a text, packed with zlib.</summary>
    public Octets packedList = new();
    public Octets dataB = new();
    public Octets dataC = new();

    /// <summary>Bytes of the list when it is unpacked.</summary>
    public uint packedSize;
    public uint valueB;
    public uint valueC;

    /// <summary>Not sent: fetched as files. None until then.</summary>
    public string? versionXmlText;
    public string? versionTxtText;

    public override OctetsStream marshal(OctetsStream stream)
        => stream.marshal(packedList).marshal(dataB).marshal(dataC).marshal(packedSize).marshal(valueB).marshal(valueC);

    public override OctetsStream unmarshal(OctetsStream stream)
    {
        packedList = stream.unmarshal_Octets();
        dataB = stream.unmarshal_Octets();
        dataC = stream.unmarshal_Octets();
        packedSize = stream.unmarshal_uint();
        valueB = stream.unmarshal_uint();
        valueC = stream.unmarshal_uint();
        return stream;
    }
}
