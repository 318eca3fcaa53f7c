/*
 * Runs client and server sessions against each other over loopback sockets. The constructor starts
 * the poller and a listener for _server, and Connect opens a session from _client and returns both
 * ends. Peer stands on either side and records what the sessions report in collections and
 * counters that threads can share. Tests send frames built by Frame and wait for the outcome
 * through Take or Eventually. Dispose closes what is left, stops the poller and fails the test if
 * a worker thread stays alive.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Client.Core.Threads;
using Client.Net.Buffers;
using Client.Net.Protocols;
using Client.Net.Transport;

namespace Client.Tests.Net;

/// <summary>Sessions over real sockets on this machine.</summary>
public sealed class TransportTests : IDisposable
{
    private readonly Peer _server = new();
    private readonly Peer _client = new();
    private readonly TcpListenerServer _listener;

    public TransportTests()
    {
        SocketPoller.Init();
        _listener = Protocol.Listen(_server);
        _client.Address = IPAddress.Loopback;
        // The listener's real port is known only after Listen has bound it, so the client gets its
        // address here.
        _client.Port = ((IPEndPoint)_listener.LocalEndPoint!).Port;
    }

    public void Dispose()
    {
        // The listener goes first, so that no new session comes in while the others are closed.
        // Sessions gives a snapshot of the keys, so callbacks may remove entries during the loop.
        _listener.CloseListener();
        foreach (NetSession session in _client.Sessions.Concat(_server.Sessions))
            session.Close();
        SocketPoller.Stop();
        Eventually.True(() => NetWorkerThread.GetThreadCount() == 0, "a worker thread is left");
    }

    [Fact]
    public void MessagesArriveWholeAndInOrderWhateverTheirSize()
    {
        (NetSession client, _) = Connect();
        // Whole frame sizes, header included. 6 is a frame without a body, and the largest ones
        // cannot fit in a single 64 KiB read.
        int[] sizes = [6, 100, 65_530, 7, 70_000, 3_000_000, 6, 200_000];
        foreach (int size in sizes)
            Assert.True(_client.Send(client, Frame(size)));
        Assert.Equal(sizes, sizes.Select(_ => _server.Take()!.GetData().Size()));
    }

    [Fact]
    public void FramesThatComeByteByByteArriveWhole()
    {
        using Socket socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        socket.Connect(_listener.LocalEndPoint!);
        // Three frames of 10, 6 and 8 bytes; the length counts its own four bytes and the two of
        // the kind. Sent singly, even the length field arrives in pieces.
        foreach (byte value in Convert.FromHexString("0000000A123401020304" + "000000060021" + "00000008FFFFAABB"))
        {
            socket.Send([value]);
            Thread.Sleep(1);
        }
        Assert.Equal(["0000000A123401020304", "000000060021", "00000008FFFFAABB"],
            Enumerable.Range(0, 3).Select(_ => Convert.ToHexString(_server.Take()!.GetData().Span)));
    }

    [Fact]
    public void SlowReaderLosesNothing()
    {
        (NetSession client, NetSession server) = Connect();
        _server.OnMessage = () => Thread.Sleep(1); // the socket fills up
        // The index travels as the frame's kind, so the loop below can prove the order as well as
        // the count. Together the frames hold 25 million bytes.
        for (int i = 0; i < 500; i++)
            _client.Send(client, Frame(50_000, i));
        for (int i = 0; i < 500; i++)
            Assert.Equal(i, _server.Take()!.msgType);
        // After the backlog the same connection must still carry a message the other way.
        _server.Send(server, Frame(10));
        Assert.Equal(10, _client.Take()!.GetData().Size());
    }

    [Fact]
    public void HandlerMayAnswerAndChangeTheFilter()
    {
        (NetSession client, NetSession server) = Connect();
        Octets key = new("secret");
        // This frame must be read before the filters change. Both ends have to switch at the same
        // point of the stream, or plain bytes would go through the decoder.
        _server.Send(server, Frame(20));
        Assert.Equal(20, _client.Take()!.GetData().Size());
        // Only the direction from server to client is filtered; the answers of 30 bytes travel
        // back plain.
        server.SetOutputSecurity("COMPRESSARCFOURSECURITY", key);
        client.SetInputSecurity("DECOMPRESSARCFOURSECURITY", key);
        _client.OnMessage = () => client.Send(Frame(30)); // under the session's lock
        for (int i = 0; i < 100; i++)
            _server.Send(server, Frame(1000, i));
        for (int i = 0; i < 100; i++)
        {
            Assert.Equal(i, _client.Take()!.msgType);
            Assert.Equal(30, _server.Take()!.GetData().Size());
        }
    }

    [Theory, InlineData("close"), InlineData("garbage"), InlineData("stop")]
    public void EndOfAConnectionIsToldToBothSidesOnce(string how)
    {
        (NetSession client, NetSession server) = Connect();
        // A hundred zero bytes give a frame length of 0, less than the header itself, so the
        // server cannot read a frame from them.
        if (how == "garbage")
            client.Send(new CommonData(0, new OctetsStream(new Octets(new byte[100]))));
        else
            _client.Close(client);
        if (how == "stop") // right behind the close, as when the player leaves
        {
            // The client must hear of the end although the poller stops. It is started again
            // before the wait for both sides.
            SocketPoller.Stop();
            Eventually.True(() => _client.Deleted == 1);
            SocketPoller.Init();
        }
        Eventually.True(() => _client.Deleted == 1 && _server.Deleted == 1);
        Assert.False(_client.Send(client, Frame(6)));
        Assert.False(_server.Close(server));
    }

    [Fact]
    public void RefusedAndAbandonedConnectsAreAborted()
    {
        _listener.CloseListener();
        // Waits until the port really refuses, so that the next connect cannot still slip through.
        Eventually.True(() => !CanConnect());
        Protocol.Connect(_client);
        Eventually.True(() => _client.Aborted == 1);

        _client.Address = IPAddress.Parse("192.0.2.1"); // reserved for examples: nobody answers
        NetSession session = Protocol.Connect(_client);
        // Closed while the connect is still pending: this counts as aborted, and the session never
        // enters Sessions.
        session.Close();
        Eventually.True(() => _client.Aborted == 2);
        Assert.Empty(_client.Sessions);

        bool CanConnect()
        {
            try
            {
                using TcpClient probe = new("127.0.0.1", _client.Port);
                return true;
            }
            catch (SocketException)
            {
                return false;
            }
        }
    }

    [Fact]
    public void ManyConnectsLeaveNothingBehind()
    {
        for (int i = 0; i < 100; i++)
        {
            (NetSession client, _) = Connect();
            client.Close();
        }
        Eventually.True(() => _client.Deleted == 100 && _server.Deleted == 100);
        Assert.Equal((0, 0), (_client.Sessions.Count, _server.Sessions.Count));
    }

    [Theory, InlineData("0.0.1.2", 258), InlineData("10.0.0.1", 10L * (1 << 24) + 1), InlineData("255.255.255.255", uint.MaxValue)]
    public void AddressIsANumber(string address, long expected)
        => Assert.Equal(expected, IpAddressHelper.ToInt64(IPAddress.Parse(address)));

    /// <summary>
    /// Waits for both ends to report their session. The server's end is simply the next one in its
    /// queue, so an earlier connection must already have been taken from there.
    /// </summary>
    private (NetSession Client, NetSession Server) Connect()
    {
        NetSession client = Protocol.Connect(_client);
        Assert.True(_client.Added.TryTake(out NetSession? added, Eventually.Limit));
        Assert.Same(client, added);
        Assert.True(_server.Added.TryTake(out NetSession? server, Eventually.Limit));
        Assert.Equal(client.Peer, _listener.LocalEndPoint);
        return (client, server);
    }

    /// <summary>
    /// The size covers the whole frame and must be at least 6: Frame(10, 3) writes length 10, kind
    /// 3 and pads with four bytes. The receiver's msgType comes from the kind, not from the 34.
    /// </summary>
    private static CommonData Frame(int size, int kind = 0)
    {
        OctetsStream frame = new(size);
        frame.marshal_int(size);
        frame.marshal_ushort((ushort)kind);
        frame.Resize(size);
        return new(34, frame);
    }

    private sealed class Peer : NetSessionManager
    {
        private readonly BlockingCollection<CommonData> _messages = [];
        private int _deleted, _aborted;

        public BlockingCollection<NetSession> Added { get; } = [];

        public ConcurrentDictionary<NetSession, bool> Live { get; } = [];

        public ICollection<NetSession> Sessions => Live.Keys;

        public int Deleted => Volatile.Read(ref _deleted);

        public int Aborted => Volatile.Read(ref _aborted);

        public Action? OnMessage { get; set; }

        /// <summary>
        /// Gives null when nothing comes within the limit, so a lost message makes the calling test
        /// fail instead of hang.
        /// </summary>
        public CommonData? Take() => _messages.TryTake(out CommonData? message, Eventually.Limit) ? message : null;

        public override string Identity() => "Peer";

        protected override void OnAddSession(NetSession session)
        {
            // Listed in Live before it is offered in Added, so a test that has taken a session
            // also finds it in Sessions.
            Live.TryAdd(session, true);
            Added.Add(session);
        }

        protected override void OnDelSession(NetSession session)
        {
            // Removed before it is counted: whoever sees the full count of deletions can rely on
            // Sessions being up to date.
            Live.TryRemove(session, out _);
            Interlocked.Increment(ref _deleted);
        }

        protected override void OnAbortSession(NetSession session) => Interlocked.Increment(ref _aborted);

        public override void OnRecvProtocol(NetSession session, Protocol protocol)
        {
            // The handler runs before the message is queued. Its delay therefore holds up the
            // receiving side, and its answer has been sent by the time Take returns.
            OnMessage?.Invoke();
            _messages.Add((CommonData)protocol);
        }
    }
}
