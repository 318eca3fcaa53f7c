using Client.Net.Transport;
using Engine;

namespace Client.Net.Protocols;

/// <summary>Hands a received message to its manager, on a worker thread.</summary>
public sealed class ProtocolTask(NetSessionManager manager, NetSession session, Protocol protocol) : Runnable
{
    /// <summary>Does the same at once: messages of a session keep their order this way.</summary>
    public static void Dispatch(NetSessionManager manager, NetSession session, Protocol protocol)
        => protocol.Process(manager, session);

    public override void Run()
    {
        try
        {
            Dispatch(manager, session, protocol);
        }
        catch (ProtocolException error)
        {
            Log.Exception(error);
            manager.Close(session);
        }
    }
}
