using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>Stands for a message that nobody knows more of than its type.</summary>
public sealed class UnknownMessage(int unknownType = 0) : Protocol(type: 0, sizeLimit: 16, priority: 0)
{
    public int unknownType { get; } = unknownType;

    public override OctetsStream marshal(OctetsStream stream) => stream;

    public override OctetsStream unmarshal(OctetsStream stream) => stream;
}
