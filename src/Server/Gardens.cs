using System.Collections.Concurrent;
using System.Text.Json;
using Client.Net.Protocols;
using Engine;
using Engine.Assets;

namespace GameServer;

/// <summary>What each player has put into the garden bed. Any thread.</summary>
/// <remarks>A garden is a list of things, three bytes each: what it is, and its cell from the left and from below.</remarks>
internal sealed class Gardens
{
    private const int ThingSize = 3, MostThings = 64, Kinds = 4, Cells = 8;

    private readonly string _file;
    private readonly ConcurrentDictionary<string, byte[]> _gardens;

    /// <param name="file">Is made when the first garden is.</param>
    public Gardens(string file)
    {
        _file = file;
        _gardens = new(Read(file), StringComparer.OrdinalIgnoreCase);
    }

    public byte[] Of(string name) => _gardens.GetValueOrDefault(name, []);

    /// <exception cref="ProtocolException">There is no such garden.</exception>
    public void Keep(string name, byte[] garden)
    {
        if (garden.Length % ThingSize != 0 || garden.Length > ThingSize * MostThings
            || garden.Chunk(ThingSize).Any(thing => thing[0] is 0 or > Kinds || thing[1] >= Cells || thing[2] >= Cells))
            throw new ProtocolException("a garden that can't be");
        _gardens[name] = garden;
        try
        {
            lock (_gardens)
                SafeFile.Write(_file, JsonSerializer.SerializeToUtf8Bytes(_gardens));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the gardens can't be saved: {error.Message}");
        }
    }

    private static Dictionary<string, byte[]> Read(string file)
    {
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, byte[]>>(File.ReadAllText(file)) ?? [] : [];
        }
        catch (JsonException error)
        {
            Log.Error($"the gardens are damaged and start anew; the old ones are now in {SafeFile.SetAside(file)}: {error.Message}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the gardens can't be read: {error.Message}");
        }
        return [];
    }
}
