using System.Net.Sockets;
using Client.Net.Buffers;
using Client.Net.Protocols;

namespace Client.Net.Transport;

public sealed partial class NetSession
{
    private const int BufferSize = 65536;

    /// <summary>Bytes that may wait for a peer that reads too slowly, or not at all.</summary>
    private const int MostWaitingOutput = 32 << 20;

    /// <summary>Bytes that a waiting frame takes besides its own.</summary>
    private const int FrameCost = 100;

    private readonly Queue<OctetsStream> _sendQueue = new();
    private readonly Octets _outBuffer = new(BufferSize); // filtered, waits for the socket
    private Socket? _socket;
    private int _waitingOutput; // bytes in the queue
    private int _written; // bytes of the buffer that the socket has taken

    /// <summary>Whether all that was sent has gone to the socket.</summary>
    public bool IsOutputIdle
    {
        get
        {
            lock (_lock)
                return _outBuffer.Size() == 0 && _sendQueue.Count == 0;
        }
    }

    /// <summary>Sends a message, at once if nothing waits before it; else the poller does. Answers to what is being handed over go together.</summary>
    /// <returns>False when the session is closed.</returns>
    public bool Send(Protocol protocol)
    {
        OctetsStream frame = protocol.Encode();
        lock (_lock)
        {
            if (Closing.IsCancellationRequested)
                return false;
            if (_waitingOutput > MostWaitingOutput)
            {
                Log.Warning($"session {ID} is closed: the other side doesn't read what it is sent");
                Close();
                return false;
            }
            bool isIdle = IsOutputIdle;
            _sendQueue.Enqueue(frame);
            _waitingOutput += frame.Capacity() + FrameCost;
            FillOutput();
            if (isIdle && !_isHandingOver)
                WriteOutput();
            return true;
        }
    }

    /// <param name="socket">None before the socket is released: another thread may be about to write to it.</param>
    internal void Attach(Socket? socket)
    {
        lock (_lock)
            _socket = socket;
    }

    /// <returns>Whether bytes wait for the socket.</returns>
    internal bool HasOutput()
    {
        lock (_lock)
        {
            FillOutput();
            return _outBuffer.Size() > 0;
        }
    }

    internal void OnWritable()
    {
        lock (_lock)
        {
            FillOutput();
            WriteOutput();
        }
    }

    /// <summary>Moves frames into the buffer while there is room. One that is larger than the buffer gets it for itself.</summary>
    private void FillOutput()
    {
        while (_sendQueue.TryPeek(out OctetsStream? frame)
            && (_outBuffer.Size() == 0 || _outBuffer.Size() + frame.Size() <= _outBuffer.Capacity()))
        {
            _sendQueue.Dequeue();
            _waitingOutput -= frame.Capacity() + FrameCost;
            _outBuffer.Append(_outputSecurity.Update(frame).Span);
        }
    }

    private void WriteOutput()
    {
        if (_socket is null || _outBuffer.Size() == 0)
            return;
        int count = _socket.Send(_outBuffer.Span[_written..], SocketFlags.None, out SocketError error);
        if (error == SocketError.WouldBlock)
            return; // the socket is full
        if (error != SocketError.Success)
        {
            Log.Warning($"session {ID} can't send: {error}");
            Close();
        }
        else if ((_written += count) < _outBuffer.Size())
            return; // to move a large rest to the front each time would take longer than to send it
        _outBuffer.Clear();
        _written = 0;
    }
}
