using System.Numerics;
using Client.Net.Buffers;
using Client.Net.Protocols;

namespace GameServer;

/// <summary>Builds the server's messages: any with <see cref="Build"/>, and those that several places send.</summary>
internal static class Frames
{
    public static Octets Challenge(ChallengeMessage challenge) => Build(ServerMessage.Challenge, stream => stream.marshal(challenge));

    public static Octets KeyExchange(Octets nonce) => Build(ServerMessage.KeyExchange, stream => stream.marshal(nonce));

    public static Octets Refused(string why) => Build(ServerMessage.Refused, stream => stream.marshal(why));

    public static Octets Welcome(Player player) => Build(ServerMessage.Welcome, stream => stream.marshal(player.Id).marshal(player.Name).marshal(player.Token));

    public static Octets PlayerEnter(Player player) => Build(ServerMessage.PlayerEnter, stream =>
    {
        Vector3 position = player.Position;
        return stream.marshal(player.Id).marshal(player.Name).marshal(position.X).marshal(position.Y).marshal(position.Z).marshal(player.Direction);
    });

    public static Octets PlayerLeave(Player player) => Build(ServerMessage.PlayerLeave, stream => stream.marshal(player.Id));

    public static Octets Chat(Player player, string text) => Build(ServerMessage.Chat, stream => stream.marshal(player.Id).marshal(player.Name).marshal(text));

    public static Octets PlayerMove(Player player) => Build(ServerMessage.PlayerMove, stream =>
    {
        Vector3 position = player.Position;
        return stream.marshal(player.Id).marshal(position.X).marshal(position.Y).marshal(position.Z)
            .marshal(player.Time).marshal(player.Direction).marshal(player.Speed).marshal(player.State);
    });

    public static Octets ServerTime(DateTime now) => GameData(GameDataCommand.ServerTime, writer =>
    {
        writer.Write((now - DateTime.UnixEpoch).TotalMilliseconds);
        writer.Write(0);
    });

    public static Octets PerformSkill(Player player, ushort skill) => GameData(GameDataCommand.PerformSkill, writer =>
    {
        writer.Write(player.Id);
        writer.Write(skill);
        writer.Write((byte)0);
        writer.Write((byte)0);
    });

    public static Octets Hit(Player player, ushort damage) => GameData(GameDataCommand.BeAttacked, writer =>
    {
        writer.Write(player.Id);
        writer.Write(0); // Jun, who is no player
        writer.Write((float)damage);
        writer.Write(0u);
    });

    private static Octets GameData(GameDataCommand command, Action<BinaryWriter> write)
    {
        using MemoryStream fields = new();
        using BinaryWriter writer = new(fields);
        writer.Write((ushort)command);
        write(writer);
        return Build(ServerMessage.GameData, stream => stream.marshal(fields.ToArray()));
    }

    /// <param name="message">Its number.</param>
    public static Octets Build(ServerMessage message, Func<OctetsStream, OctetsStream> write)
    {
        OctetsStream body = write(new());
        int length = Protocol.HeaderSize + body.Size();
        return new OctetsStream(length).marshal(length).marshal((ushort)message).Append(body.Span);
    }
}
