/*
 * Carries one block of bytes under number 34, which Protocol also gives to received frames as
 * ReceivedType.
 */
using Client.Net.Buffers;

namespace Client.Net.Protocols;

/// <summary>A game-data command of the client's own.</summary>
public sealed class GameDataMessage() : Protocol((int)ServerMessage.GameData, sizeLimit: 65535, priority: 1)
{
    public Octets data = new();

    public override OctetsStream marshal(OctetsStream stream) => stream.marshal(data);

    /// <summary>
    /// Assigns the field anew.
    /// </summary>
    public override OctetsStream unmarshal(OctetsStream stream) => stream.unmarshal(out data);
}
