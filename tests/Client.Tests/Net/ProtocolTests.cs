using Client.Net.Buffers;
using Client.Net.Protocols;
using Client.Net.Session;
using Client.Net.Transport;

namespace Client.Tests.Net;

public sealed class ProtocolTests : IDisposable
{
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void FramesAreCutFromTheStreamHoweverTheyArrive()
    {
        byte[] sent = Convert.FromHexString("0000000A123401020304" + "000000060021" + "00000008FFFFAABB");
        for (int cut = 0; cut <= sent.Length; cut++)
        {
            ReceiveStream received = new(new NetSession(PingClient.Instance));
            List<CommonData> frames = [];
            foreach (byte[] part in new[] { sent[..cut], sent[cut..] })
            {
                received.push_bytes(part);
                while (Protocol.Decode(received) is CommonData frame)
                    frames.Add(frame);
            }
            Assert.Equal([0x1234, 0x21, 0xFFFF], frames.Select(frame => (int)frame.msgType));
            Assert.Equal(sent, frames.SelectMany(frame => frame.GetData().getBytes()));
            Assert.All(frames, frame => Assert.Equal((34, 0), (frame.Type, frame.GetData().position())));
        }
    }

    [Theory, InlineData("000000000000"), InlineData("000000051234"), InlineData("300000001234"), InlineData("FFFFFFFF1234")]
    public void ImpossibleLengthIsRefused(string header)
    {
        ReceiveStream received = new(new NetSession(PingClient.Instance));
        received.push_bytes(Convert.FromHexString(header));
        Assert.Throws<ProtocolException>(() => Protocol.Decode(received));
    }

    [Fact]
    public void FirstRegisteredStubSpeaksForItsType()
    {
        UnknownMessage first = new(5);
        Protocol.Register(5, first);
        Protocol.Register(5, new UnknownMessage(6));
        Assert.Same(first, Protocol.GetStub(5));
        Assert.Equal((0, 1), (PingClient.Instance.PriorityOf(5), PingClient.Instance.PriorityOf(34)));
    }

    [Fact]
    public void StateAllowsItsTypesForItsTime()
    {
        SessionState login = new(timeout: 6);
        login.AddType(1);
        SessionState copy = new(login);
        copy.AddType(2);
        Assert.Equal((true, false, true), (login.Allows(1), login.Allows(2), copy.Allows(2)));
        Assert.Equal((true, false, true), (login.InTime(5), login.InTime(6), new SessionState(timeout: 0).InTime(6)));
        SessionState.Add("Login", login);
        NetSession session = new(PingClient.Instance);
        session.ChangeState("LOGIN");
        Assert.Equal((true, false), (session.AcceptsType(1), session.AcceptsType(34)));
        session.ChangeState("play");
        Assert.True(session.AcceptsType(34));
    }

    public static TheoryData<Protocol, string> Messages => new()
    {
        { new ChallengeMessage(), "000000000000000000000000000000000000000000" },
        { new ChallengeMessage { nonce = new([1]), version = 2, mode = -1, extraValue = 3 }, "00000001010000000200000000" + "00000000FF00000003" },
        { new KeyExchangeMessage { nonce = new([7, 8]) }, "000000020708" },
        { new ChallengeAnswer { userName = new("A"), mode = 1, password = new("B") }, "0000000141" + "00000000" + "01" + "0000000142" + "00000000" },
        { new WrappedMessage { data = new([0xAA, 0xBB]), value = 7 }, "00000002AABB00000007" },
        { new StampMessage { stamp64 = -1, value = 1 }, "FFFFFFFFFFFFFFFF00000001" },
        { new CodeMessage { code = -2 }, "FE" },
        { new GameDataMessage { data = new([10, 0, 1, 2, 3]) }, "000000050A00010203" },
        { new ServerListMessage { packedSize = 1, unusedNumber2 = 2 }, "000000000000000000000000" + "000000010000000000000002" },
    };

    [Theory, MemberData(nameof(Messages))]
    public void MessageIsExactlyItsFields(Protocol message, string bytes)
    {
        Assert.Equal(bytes, Convert.ToHexString(message.Encode().Span));
        Assert.Equal(bytes, Convert.ToHexString(message.Clone().Encode().Span));
        OctetsStream cut = new(new Octets(Convert.FromHexString(bytes[..^2])));
        Assert.Throws<OctetsException>(() => message.Clone().unmarshal(cut));
    }

    [Fact]
    public void GameDataReadsBack()
    {
        GameDataRecord.Register(ClientMessage.Chat, () => new Words());
        Octets unit = GameClient.EncodeGameData(new Words { text = "hello" });
        Assert.Equal("hello", Assert.IsType<Words>(GameClient.DecodeGameData(unit)).text);
        Assert.Null(GameClient.DecodeGameData(unit.Resize(4)));
        Assert.Null(GameClient.DecodeGameData(new([1, 1])));
        Assert.Null(GameClient.DecodeGameData(new([1])));
    }

    [Fact]
    public void RawBytesAreSentAsTheyAre()
    {
        CommonData message = new(7, new OctetsStream(new Octets([1, 2, 3]))) { msgType = 99 };
        Assert.Equal([1, 2, 3], message.Encode().getBytes());
        Assert.Throws<NotSupportedException>(message.Clone);
        Assert.IsType<ServerListMessage>(Protocol.Create(7101));
        Assert.Equal(-3, Assert.IsType<CommonData>(Protocol.Create(-3)).Type);
        Assert.Equal([0xAA, 0xBB], ((CommonData)Protocol.DecodeOctets(new([0, 0, 0, 2, 0xAA, 0xBB]))!).GetData().getBytes());
        Assert.Null(Protocol.DecodeOctets(new([0, 0, 0, 5, 0xAA])));
    }

    private sealed class Words() : GameDataRecord(ClientMessage.Chat)
    {
        public string text = "";

        public override void Write(BinaryWriter writer) => writer.Write(text);

        public override void Read(BinaryReader reader) => text = reader.ReadString();
    }
}
