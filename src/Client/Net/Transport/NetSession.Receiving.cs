using System.Net.Sockets;
using Client.Net.Buffers;
using Client.Net.Protocols;
using Engine;

namespace Client.Net.Transport;

public sealed partial class NetSession
{
    /// <summary>Bytes. Packed ones may stand for hundreds of times as many, all of which become messages at once.</summary>
    private const int MostReadAtOnce = 4096;

    private readonly Octets _inBuffer = new(MostReadAtOnce); // as read; only the poller touches it
    private readonly OctetsStreamEx _received; // filtered, waits until a frame is whole

    /// <summary>Reads what has come and hands each complete message to the manager, in their order.</summary>
    internal void OnReadable(Socket socket)
    {
        try
        {
            int count = socket.Receive(_inBuffer.Clear().Spare[..MostReadAtOnce], SocketFlags.None, out SocketError error);
            if (error == SocketError.WouldBlock)
                return;
            if (error != SocketError.Success)
                throw new SocketException((int)error);
            if (count == 0)
            {
                Log.Info("closed by remote host");
                Close();
                return;
            }
            _inBuffer.Resize(count);
            LastReceiveTime = UtcClock.GetTime();
            lock (_lock)
                OnReceived();
        }
        catch (ProtocolException)
        {
            Close(); // the decoder has said why
        }
        catch (Exception error)
        {
            Log.Warning($"session {ID} is closed after an error: {error}");
            Close();
        }
    }

    private void OnReceived()
    {
        _received.Append(_inputSecurity.Update(_inBuffer).Span);
        while (Protocol.Decode(_received) is { } message)
            ProtocolTask.Dispatch(Manager, this, message);
        _received.Commit(); // once: a few packed bytes may hold thousands of messages
    }
}
