using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>The directory's answer: the list of servers, and beside it the texts of the version files.</summary>
public sealed class ServerListMessage() : Protocol(Number, sizeLimit: 32768, priority: 1)
{
    public const int Number = 7101;

    /// <summary>The list as a text, packed with zlib.</summary>
    public Octets packedList = new();

    /// <summary>Bytes of the list when it is unpacked.</summary>
    public uint packedSize;

    // The directory sends these too; the game has no use for them.
    public Octets unusedBlock1 = new();
    public Octets unusedBlock2 = new();
    public uint unusedNumber1;
    public uint unusedNumber2;

    /// <summary>Not sent: fetched as files. None until then.</summary>
    public string? versionXmlText;
    public string? versionTxtText;

    public override OctetsStream marshal(OctetsStream stream)
        => stream.marshal(packedList).marshal(unusedBlock1).marshal(unusedBlock2).marshal(packedSize).marshal(unusedNumber1).marshal(unusedNumber2);

    public override OctetsStream unmarshal(OctetsStream stream)
        => stream.unmarshal(out packedList).unmarshal(out unusedBlock1).unmarshal(out unusedBlock2)
            .unmarshal(out packedSize).unmarshal(out unusedNumber1).unmarshal(out unusedNumber2);
}
