using System.Numerics;

namespace GameServer;

/// <summary>Somebody on the island. The island's lock guards what changes.</summary>
internal sealed class Player(int id, string name, ulong token, Connection connection)
{
    public int Id => id;

    public string Name => name;

    public ulong Token => token;

    public Connection Connection => connection;

    public Vector3 Position { get; set; }

    /// <summary>65,536 for a full turn.</summary>
    public ushort Direction { get; set; }

    /// <summary>Metres a second, times 256.</summary>
    public ushort Speed { get; set; }

    /// <summary>1: goes, 2: stands.</summary>
    public ushort State { get; set; } = 2;
}
