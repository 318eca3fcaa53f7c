using Client.Net.Protocols;

namespace GameServer;

/// <summary>What each player has. Any thread.</summary>
/// <param name="folder">Where it is kept.</param>
internal sealed class Belongings(string folder)
{
    private readonly PlayerRecords _pockets = new(Path.Join(folder, "pockets.json"), static pockets => pockets.Length <= MessageLimits.PocketsLetters);

    /// <summary>What was planted when gardens still had a file of their own.</summary>
    private readonly PlayerRecords _formerGardens = new(Path.Join(folder, "gardens.json"), static garden => Convert.TryFromBase64String(garden, new byte[garden.Length], out _));

    /// <summary>As the player's game has written it down, such as shells and how far his story is; empty at first.</summary>
    public string PocketsOf(string name)
    {
        string pockets = _pockets.TryGet(name, out string? kept) ? kept : "";
        return _formerGardens.TryGet(name, out string? garden) && !pockets.Contains("garden=", StringComparison.Ordinal)
            ? $"formerGarden={Convert.ToHexString(Convert.FromBase64String(garden))};{pockets}"
            : pockets;
    }

    /// <exception cref="ProtocolException">Nobody has so much.</exception>
    public void KeepPockets(string name, string pockets)
    {
        if (!_pockets.TrySet(name, pockets))
            throw new ProtocolException("belongings that nobody can have");
    }
}
