using Client.Net.Buffers;

namespace Client.Net.Protocols;

public abstract partial class Protocol
{
    /// <summary>Every received frame becomes a message of this type; the scripts read it themselves.</summary>
    public const int ReceivedType = (int)ServerMessage.GameData;

    /// <summary>The length of a received frame, and the kind of its message.</summary>
    public const int HeaderSize = sizeof(uint) + sizeof(ushort);

    /// <summary>More can't be a message: its length is damaged, and the client would wait for the rest for ever.</summary>
    private const int MostFrameBytes = 64 << 20;

    /// <summary>The same for what <see cref="ServerMessage"/> lists, all of it short. Only game data, and what the scripts alone know, may be longer.</summary>
    private const int MostListedBytes = 1 << 20;

    /// <summary>Cuts the next frame from what a connection has received: its length, header included, its kind, its body.</summary>
    /// <returns>None until the whole frame is there.</returns>
    /// <exception cref="ProtocolException">The length is impossible, or refused.</exception>
    public static Protocol? Decode(ReceiveStream received)
    {
        if (received.remain() < HeaderSize)
            return null;
        received.Begin();
        uint length = received.unmarshal_uint();
        ushort messageType = received.unmarshal_ushort();
        received.Rollback();
        if (received.checkPolicy)
        {
            if (length < HeaderSize || length > MostBytesOf((ServerMessage)messageType)
                || !received.session.AcceptsType(ReceivedType) || !received.session.Manager.CheckPolicy(ReceivedType, (int)length))
            {
                string text = $"Protocol Decode CheckPolicy Error: type={ReceivedType}, size={length}";
                Log.Info(text);
                throw new ProtocolException(text);
            }
            received.checkPolicy = false;
            received.frameSize = (int)length;
        }
        if (received.remain() < received.frameSize)
            return null;

        OctetsStream frame = new(received.frameSize);
        received.unmarshal(frame, received.frameSize);
        received.checkPolicy = true;
        return new CommonData(ReceivedType, frame) { msgType = messageType };
    }

    private static int MostBytesOf(ServerMessage message)
        => message != ServerMessage.GameData && Enum.IsDefined(message) ? MostListedBytes : MostFrameBytes;

    /// <summary>Opens a message that lies in a buffer behind its length.</summary>
    /// <returns>None when bytes are missing.</returns>
    public static Protocol? DecodeOctets(Octets octets)
    {
        try
        {
            return new CommonData(ReceivedType, OctetsStream.wrap(new OctetsStream(octets).unmarshal_Octets()));
        }
        catch (OctetsException)
        {
            Log.Info($"Protocol decode error, type {ReceivedType}");
            return null;
        }
    }
}
