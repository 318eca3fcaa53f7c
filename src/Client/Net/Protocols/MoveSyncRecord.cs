namespace Client.Net.Protocols;

/// <summary>A game-data command: something that the client tells the server by itself.</summary>
/// <param name="kind">Its number.</param>
public abstract class MoveSyncRecord(int kind)
{
    public int Kind => kind;

    /// <summary>Writes the fields behind the number, the low bytes first.</summary>
    public virtual void Write(BinaryWriter writer) { }

    public virtual void Read(BinaryReader reader) { }
}
