using System.Net.Sockets;
using Client.Net.Buffers;
using Client.Net.Protocols;

namespace Client.Net.Transport;

public sealed partial class NetSession
{
    /// <summary>Bytes. Packed ones may stand for hundreds of times as many, all of which become messages at once.</summary>
    private const int MostReadAtOnce = 4096;

    private readonly Octets _inBuffer = new(MostReadAtOnce); // as read; only the poller touches it
    private readonly ReceiveStream _received; // filtered, waits until a frame is whole
    private bool _hasRest; // whole messages may wait in what was received
    private bool _isHandingOver;

    /// <summary>Reads what has come and hands each complete message to the manager, in their order.</summary>
    internal void OnReadable(Socket socket) => RunOrClose(() =>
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
        {
            _received.Append(_inputSecurity.Update(_inBuffer).Span);
            HandOver();
        }
    });

    /// <summary>Goes on with what was read while the manager had no room for it.</summary>
    /// <returns>Whether more may be read.</returns>
    internal bool HandOverRest()
    {
        if (Manager.IsFull)
            return false;
        if (!_hasRest)
            return true;
        RunOrClose(() =>
        {
            lock (_lock)
                HandOver();
        });
        return !_hasRest;
    }

    /// <remarks>A few packed bytes may hold a million messages, so this ends as soon as the manager has enough.</remarks>
    private void HandOver()
    {
        _isHandingOver = true;
        try
        {
            while (!Closing.IsCancellationRequested && !(_hasRest = Manager.IsFull) && Protocol.Decode(_received) is { } message)
                ProtocolTask.Dispatch(Manager, this, message);
        }
        finally
        {
            _isHandingOver = false;
            WriteOutput(); // the answers
        }
        _received.Commit(); // once, not for each message
    }

    private void RunOrClose(Action step)
    {
        try
        {
            step();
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
}
