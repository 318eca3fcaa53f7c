namespace Client.Net.Protocols;

public abstract partial class Protocol
{
    private static readonly Dictionary<int, Protocol> Stubs = [];

    /// <summary>Has a message speak for all of its type: how large they may be, and how they rank. The first one stays.</summary>
    /// <remarks>Before the first connection: the threads of the network read without a lock.</remarks>
    public static void Register(int type, Protocol stub) => Stubs.TryAdd(type, stub);

    public static Protocol? GetStub(int type) => Stubs.GetValueOrDefault(type);

    /// <summary>Makes an empty message of a type.</summary>
    public static Protocol Create(int type) => type == ServerListMessage.Number ? new ServerListMessage() : new CommonData(type);
}
