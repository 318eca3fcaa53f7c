using System.Net;
using System.Net.Sockets;
using Client.Net.Buffers;
using Client.Net.Filters;
using Client.Net.Protocols;
using Client.Net.Session;
using Client.Net.Transport;
using Engine;

namespace Bench;

public sealed class NetMeasurement : Measurement
{
    private const int Megabytes = 8;
    private const int Aim = 200; // MB a second

    public override void Run(Report report)
    {
        byte[] traffic = MakeTraffic();
        ReceiveStream received = new(new NetSession(new EchoServer()), 65536);
        report.Rate("cutting frames from a stream", "MB", Aim, Megabytes, () =>
        {
            for (int start = 0; start < traffic.Length; start += 65536) // as much as a session reads at once
            {
                received.Append(traffic.AsSpan(start, Math.Min(65536, traffic.Length - start)));
                while (Protocol.Decode(received) is not null)
                {
                }
                received.Commit(); // as a session does once a read
            }
        });

        Security cipher = Security.Create("ARCFOURSECURITY");
        cipher.SetParameter(new("key"));
        Octets data = new(traffic);
        report.Rate("stream cipher", "MB", Aim, Megabytes, () => cipher.Update(data));

        MppcCompressor packer = new();
        byte[][] packed = [.. traffic.Chunk(16384).Select(part => packer.Final(new(part)).getBytes())];
        Octets block = new(65536);
        report.Rate("unpacking a stream", "MB", Aim, Megabytes, () =>
        {
            MppcDecompressor unpacker = new();
            foreach (byte[] part in packed)
                unpacker.Update(block.replace(part));
        });

        MeasureConnection(report);
    }

    /// <summary>Messages to a server on this machine, which sends each back.</summary>
    private static void MeasureConnection(Report report)
    {
        const int Messages = 20_000;
        Log.Enabled = false; // the table stays readable
        SocketPoller.Init();
        Socket socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        socket.Listen();
        TcpListenerServer listener = SocketPoller.Register(new TcpListenerServer(socket, new EchoServer()));

        using SemaphoreSlim news = new(0);
        int received = 0;
        GameClient client = new() { Address = IPAddress.Loopback };
        client.SetCallback((_, _, what) =>
        {
            if (what == NetEvent.SessionAdded || what == NetEvent.ProtocolReceived && ++received % Messages == 0)
                news.Release();
        });
        client.Connect("localhost", ((IPEndPoint)listener.LocalEndPoint!).Port);
        news.Wait();

        OctetsStream frame = new();
        frame.marshal_int(64); // all of it
        frame.Resize(64);
        report.Rate("messages to a server and back through one connection", "", 200_000, Messages, () =>
        {
            for (int i = 0; i < Messages; i++)
                client.Send(new CommonData(34, frame));
            news.Wait();
        });
        client.Disconnect(isDeleted: false);
        listener.CloseListener();
        SocketPoller.Stop();
        Log.Enabled = true;
    }

    /// <summary>Frames of a few hundred bytes with the repetitions that game messages have.</summary>
    private static byte[] MakeTraffic()
    {
        Random random = new(1);
        OctetsStream stream = new();
        while (stream.Size() < Megabytes << 20)
        {
            int size = random.Next(20, 400);
            stream.marshal_int(size);
            stream.marshal_ushort((ushort)random.Next(50));
            for (int i = 6; i < size; i++)
                stream.PushByte((byte)(i % 8 < 4 ? 0 : random.Next(64)));
        }
        return stream.getBytes();
    }

    private sealed class EchoServer : NetClient
    {
        public override string Identity() => nameof(EchoServer);

        public override void OnRecvProtocol(NetSession session, Protocol protocol) => session.Send(protocol);
    }
}
