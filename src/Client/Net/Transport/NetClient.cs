namespace Client.Net.Transport;

/// <summary>A client with one session at a time, which reports to one owner.</summary>
public abstract class NetClient : NetSessionManager
{
    /// <summary>None until the connection stands.</summary>
    public NetSession? Session { get; protected set; }

    protected NetClientCallback? Callback { get; private set; }

    public void SetCallback(NetClientCallback callback) => Callback = callback;

    public override string Identity() => "NetClient";

    protected override void OnAddSession(NetSession session) => Session = session;

    protected override void OnDelSession(NetSession session) => Session = null;
}
