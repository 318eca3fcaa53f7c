using Client.Net.Protocols;

namespace Client.Net.Session;

/// <summary>Carries the task module's bytes to the server.</summary>
public sealed class HostTaskDataMessage(byte[] data) : GameDataRecord(ClientMessage.HostTaskData)
{
    public override void Write(BinaryWriter writer)
    {
        writer.Write((uint)data.Length);
        writer.Write(data);
    }
}
