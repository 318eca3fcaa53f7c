using System.Net;
using Client.Net.Buffers;
using Client.Net.Filters;

namespace Client.Net.Transport;

/// <summary>A connection as its owner sees it: messages go in and out, changed by a filter in each direction.</summary>
/// <remarks>Any thread. The lock lets its own thread in again: a received message may be answered from inside its handler.</remarks>
public sealed partial class NetSession
{
    private static int _lastId; // threads of an ended world may still count

    private readonly Lock _lock = new();
    private readonly CancellationTokenSource _closing = new();
    private Security _inputSecurity = new NullSecurity();
    private Security _outputSecurity = new NullSecurity();
    private volatile SessionState? _state; // none: everything is allowed

    public NetSession(NetSessionManager manager)
    {
        Manager = manager;
        _received = new(this, BufferSize);
    }

    /// <summary>Counts the sessions of the process from 1 on.</summary>
    public int ID { get; } = Interlocked.Increment(ref _lastId);

    public NetSessionManager Manager { get; }

    /// <summary>The other side; none before the connection stands.</summary>
    public EndPoint? Peer { get; internal set; }

    /// <summary>Whole seconds since 1970 when bytes last came; 0: never.</summary>
    public long LastReceiveTime { get; private set; }

    /// <summary>Set when the session is to end; ends a connect that is still under way.</summary>
    internal CancellationToken Closing => _closing.Token;

    /// <summary>What the session calls itself in logs.</summary>
    public string Identity() => Manager.Identity();

    /// <summary>Begins another phase of the connection, known by its name. An unknown one allows everything.</summary>
    public void ChangeState(string name) => _state = SessionState.Get(name);

    /// <summary>Whether a message of a type may come in this phase.</summary>
    public bool AcceptsType(int type) => _state?.Allows(type) ?? true;

    /// <summary>Ends the session within a pass of the poller. What hasn't been sent by then is lost.</summary>
    public void Close() => _closing.Cancel();

    /// <summary>Changes what comes from now on. What came with the same read has passed the old filter.</summary>
    public void SetInputSecurity(string name, Octets key)
    {
        Security filter = Security.Create(name);
        filter.SetParameter(key);
        lock (_lock)
            _inputSecurity = filter;
    }

    /// <summary>Changes what is sent from now on.</summary>
    public void SetOutputSecurity(string name, Octets key)
    {
        Security filter = Security.Create(name);
        filter.SetParameter(key);
        lock (_lock)
            _outputSecurity = filter;
    }
}
