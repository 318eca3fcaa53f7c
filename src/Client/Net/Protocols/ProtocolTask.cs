using Client.Core.Threads;
using Client.Net.Transport;

namespace Client.Net.Protocols;

/// <summary>Hands a received message to its manager, on a worker thread.</summary>
public sealed class ProtocolTask(NetSessionManager manager, NetSession session, Protocol protocol) : Runnable
{
    private readonly UtcClock _sinceCreated = new();

    /// <summary>Does the same at once: messages of a session keep their order this way.</summary>
    public static void Dispatch(NetSessionManager manager, NetSession session, Protocol protocol)
        => manager.OnRecvProtocol(session, protocol);

    public override void Run()
    {
        try
        {
            protocol.waitSeconds = _sinceCreated.Elapsed();
            protocol.Process(manager, session);
        }
        catch (ProtocolException error)
        {
            Log.Exception(error);
            manager.Close(session);
        }
    }
}
