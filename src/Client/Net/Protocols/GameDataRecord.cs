namespace Client.Net.Protocols;

/// <summary>A game-data command: something that the client tells the server by itself.</summary>
/// <param name="kind">Its number.</param>
public abstract class GameDataRecord(ClientMessage kind)
{
    private static readonly Dictionary<ClientMessage, Func<GameDataRecord>> Makers = [];

    public ClientMessage Kind => kind;

    /// <summary>Tells how an empty command of a kind is made, so that it can be read.</summary>
    public static void Register(ClientMessage kind, Func<GameDataRecord> make) => Makers[kind] = make;

    /// <summary>An empty command, or none for an unknown kind.</summary>
    public static GameDataRecord? CreateRecord(ClientMessage kind) => Makers.GetValueOrDefault(kind)?.Invoke();

    /// <summary>Writes the fields behind the number, the low bytes first.</summary>
    public virtual void Write(BinaryWriter writer) { }

    public virtual void Read(BinaryReader reader) { }
}
