using Client.Net.Buffers;
using Client.Net.Protocols;
using Client.Net.Session;

namespace Client.Tests.Net;

/// <summary>A player as the scripts play one: answers the handshake and reads what comes.</summary>
internal sealed class Visitor
{
    private readonly List<(ServerMessage Kind, OctetsStream Body)> _messages = [];

    public VXGameSession Session { get; } = new();

    public void Connect(int port, string name, string password = "secret") => Session.ConnectToServer("127.0.0.1", port, name, password);

    public bool Has(ServerMessage kind) => _messages.Exists(message => message.Kind == kind);

    /// <summary>Runs frames until a message of a kind comes, and takes it.</summary>
    public OctetsStream Take(ServerMessage kind)
    {
        OctetsStream? found = null;
        RunUntil(() =>
        {
            int index = _messages.FindIndex(message => message.Kind == kind);
            if (index < 0)
                return false;
            found = _messages[index].Body;
            _messages.RemoveAt(index);
            return true;
        });
        return found!;
    }

    /// <remarks>The frames are short, so that no time-out of the game ends what a busy machine is slow with.</remarks>
    public void RunUntil(Func<bool> condition) => Eventually.True(() =>
    {
        if (condition())
            return true;
        World.Current.RunFrame(0.002f);
        RunFrame();
        return false;
    });

    public void RunFrame()
    {
        Session.Tick(0f);
        foreach (CommonData message in Session.GetProtocols())
        {
            OctetsStream stream = message.GetData();
            stream.position(6);
            var kind = (ServerMessage)message.msgType;
            if (kind == ServerMessage.Challenge)
                Session.OnPrtc_Challenge(stream);
            else if (kind == ServerMessage.KeyExchange)
                Session.OnPrtc_KeyExchange(stream);
            else
                _messages.Add((kind, stream));
        }
    }

    /// <summary>Sends a message with its length and number before it.</summary>
    public void Send(ClientMessage kind, Action<OctetsStream> write)
    {
        OctetsStream body = new(), frame = new();
        write(body);
        frame.marshal(body.Size() + 2).marshal((byte)kind).marshal((byte)((ushort)kind >> 8)).push_bytes(body.getBytes());
        Session.SendNetData(new CommonData((ushort)ServerMessage.GameData, frame));
    }
}
