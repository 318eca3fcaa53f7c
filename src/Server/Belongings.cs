using Client.Net.Protocols;

namespace GameServer;

/// <summary>What each player has, and what he has put into the garden bed. Any thread.</summary>
/// <param name="folder">Where it is kept.</param>
internal sealed class Belongings(string folder)
{
    /// <remarks>A garden is a list of things, three bytes each: what it is, and its cell from the left and from below.</remarks>
    private const int ThingSize = 3, MostThings = 64, Kinds = 4, Cells = 8;

    private const int MostLetters = 2000;

    private readonly PlayerRecords<byte[]> _gardens = new(Path.Join(folder, "gardens.json"), _ => true);
    private readonly PlayerRecords<string> _pockets = new(Path.Join(folder, "pockets.json"), _ => true);

    public byte[] GardenOf(string name) => _gardens.TryGet(name, out byte[]? garden) ? garden : [];

    /// <summary>As the player's game has written it down, such as shells and how far his story is; empty at first.</summary>
    public string PocketsOf(string name) => _pockets.TryGet(name, out string? pockets) ? pockets : "";

    /// <exception cref="ProtocolException">There is no such garden.</exception>
    public void KeepGarden(string name, byte[] garden)
    {
        if (garden.Length % ThingSize != 0 || garden.Length > ThingSize * MostThings
            || garden.Chunk(ThingSize).Any(thing => thing[0] is 0 or > Kinds || thing[1] >= Cells || thing[2] >= Cells))
            throw new ProtocolException("a garden that can't be");
        _gardens.Set(name, garden);
    }

    /// <exception cref="ProtocolException">Nobody has so much.</exception>
    public void KeepPockets(string name, string pockets)
    {
        if (pockets.Length > MostLetters)
            throw new ProtocolException("more than anybody has");
        _pockets.Set(name, pockets);
    }
}
