using System.Security.Cryptography;
using Client.Net.Buffers;

namespace GameServer;

/// <summary>The place where the players meet. Any thread.</summary>
internal sealed class Island
{
    private readonly Lock _lock = new();
    private readonly Dictionary<string, Player> _players = new(StringComparer.OrdinalIgnoreCase);
    private int _lastId;

    /// <summary>Lets somebody in, in place of an earlier connection of the same name.</summary>
    public Player Enter(string name, Connection connection)
    {
        lock (_lock)
        {
            if (_players.TryGetValue(name, out Player? earlier))
            {
                earlier.Connection.Close("has come back on another connection", Frames.Refused("You went ashore again from somewhere else."));
                Leave(earlier);
            }
            Player player = new(++_lastId, name, BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong))), connection);
            connection.Send(Frames.Welcome(player));
            connection.Send(Frames.ServerTime(DateTime.UtcNow));
            foreach (Player other in _players.Values)
                connection.Send(Frames.PlayerEnter(other));
            _players.Add(name, player);
            SendToOthers(player, Frames.PlayerEnter(player));
            return player;
        }
    }

    public void Leave(Player player)
    {
        lock (_lock)
        {
            if (_players.GetValueOrDefault(player.Name) != player)
                return;
            _players.Remove(player.Name);
            SendToOthers(player, Frames.PlayerLeave(player));
        }
    }

    /// <summary>Changes a player and tells the others.</summary>
    public void Change(Player player, Action<Player> change, Func<Player, Octets> describe)
    {
        lock (_lock)
        {
            change(player);
            SendToOthers(player, describe(player));
        }
    }

    public void SendToAll(Octets frame)
    {
        lock (_lock)
        {
            foreach (Player player in _players.Values)
                player.Connection.Send(frame);
        }
    }

    public void SendToOthers(Player player, Octets frame)
    {
        lock (_lock)
        {
            foreach (Player other in _players.Values)
            {
                if (other != player)
                    other.Connection.Send(frame);
            }
        }
    }
}
