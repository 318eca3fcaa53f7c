using Client.Core.Threads;
using Client.Net.Protocols;

namespace Client.Net.Transport;

/// <summary>Begins to connect to the host that the manager names.</summary>
public sealed class ConnectTask(NetSessionManager manager) : Runnable
{
    public override void Run() => Protocol.Connect(manager);
}
