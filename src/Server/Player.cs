using System.Numerics;
using Client.Actors.Reports;

namespace GameServer;

/// <summary>Somebody on the island. The island's lock guards what changes.</summary>
internal sealed class Player(int id, string name, ulong token, Connection connection)
{
    public int Id => id;

    public string Name => name;

    public ulong Token => token;

    public Connection Connection => connection;

    public Vector3 Position { get; set; }

    /// <summary>When the player was there: the server's milliseconds, as the player's game knows them.</summary>
    public double Time { get; set; }

    /// <summary>65,536 for a full turn, from x towards z.</summary>
    public ushort Direction { get; set; }

    /// <summary>Metres a second, times 256.</summary>
    public ushort Speed { get; set; }

    /// <summary>Whether the player goes or stands, as <see cref="MoveReport"/> says it.</summary>
    public ushort State { get; set; } = MoveReport.Stopped;
}
