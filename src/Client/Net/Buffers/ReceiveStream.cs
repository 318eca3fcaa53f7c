using Client.Net.Transport;

namespace Client.Net.Buffers;

/// <summary>What a session has received, with how far its next frame has been read.</summary>
public sealed class ReceiveStream(NetSession session, int capacity) : OctetsStream(capacity)
{
    public ReceiveStream(NetSession session) : this(session, 128) { }

    public NetSession session { get; } = session;

    /// <summary>Whether the next frame's header still has to be checked.</summary>
    public bool checkPolicy { get; set; } = true;

    /// <summary>The length of the frame whose header has been accepted.</summary>
    public int frameSize { get; set; }
}
