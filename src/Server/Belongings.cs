using Client.Net.Protocols;

namespace GameServer;

/// <summary>What each player has, and what he has put into the garden bed. Any thread.</summary>
/// <param name="folder">Where it is kept.</param>
internal sealed class Belongings(string folder)
{
    /// <remarks>A garden is a list of things, three bytes each: what it is, and its cell from the left and from below.</remarks>
    private const int ThingSize = 3, MostThings = 64, Kinds = 4, Cells = 8;

    private const int MostLetters = 2000;

    private readonly PlayerRecords _gardens = new(Path.Join(folder, "gardens.json"), IsGarden);
    private readonly PlayerRecords _pockets = new(Path.Join(folder, "pockets.json"), static pockets => pockets.Length <= MostLetters);

    public byte[] GardenOf(string name) => _gardens.TryGet(name, out string? garden) ? Convert.FromBase64String(garden) : [];

    /// <summary>As the player's game has written it down, such as shells and how far his story is; empty at first.</summary>
    public string PocketsOf(string name) => _pockets.TryGet(name, out string? pockets) ? pockets : "";

    /// <exception cref="ProtocolException">There is no such garden.</exception>
    public void KeepGarden(string name, byte[] garden) => Keep(_gardens, name, Convert.ToBase64String(garden));

    /// <exception cref="ProtocolException">Nobody has so much.</exception>
    public void KeepPockets(string name, string pockets) => Keep(_pockets, name, pockets);

    private static void Keep(PlayerRecords records, string name, string belongings)
    {
        if (!records.TrySet(name, belongings))
            throw new ProtocolException("belongings that nobody can have");
    }

    private static bool IsGarden(string text)
    {
        Span<byte> garden = stackalloc byte[ThingSize * MostThings];
        if (!Convert.TryFromBase64String(text, garden, out int size) || size % ThingSize != 0)
            return false;
        for (int i = 0; i < size; i += ThingSize)
        {
            if (garden[i] is 0 or > Kinds || garden[i + 1] >= Cells || garden[i + 2] >= Cells)
                return false;
        }
        return true;
    }
}
