using Client.Net;
using Client.Net.Filters;
using Client.Net.Protocols;

namespace Bench;

public sealed class NetMeasurement : Measurement
{
    private const int Megabytes = 8;

    public override void Run(Report report)
    {
        byte[] traffic = MakeTraffic();
        OctetsStream received = new(traffic.Length);
        report.Time($"decode {Megabytes} MB of frames", $"{Megabytes * 5} ms", 1, () =>
        {
            received.position(0);
            received.replace(traffic);
            while (Protocol.Decode(received) is not null)
            {
            }
        });

        Security cipher = Security.Create("ARCFOURSECURITY");
        cipher.SetParameter(new("key"));
        Octets data = new(traffic);
        report.Time($"cipher {Megabytes} MB", $"{Megabytes * 5} ms", 1, () => cipher.Update(data));

        MppcCompressor packer = new();
        byte[][] packed = [.. traffic.Chunk(16384).Select(part => packer.Final(new(part)).getBytes())];
        Octets block = new(65536);
        report.Time($"unpack {Megabytes} MB", $"{Megabytes * 5} ms", 1, () =>
        {
            MppcDecompressor unpacker = new();
            foreach (byte[] part in packed)
                unpacker.Update(block.replace(part));
        });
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
}
