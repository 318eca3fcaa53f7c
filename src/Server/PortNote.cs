using System.Text;
using Engine;
using Engine.Assets;

namespace GameServer;

/// <summary>Where the server that keeps a folder's names listens: for the others on that folder, whose games meet there.</summary>
internal sealed class PortNote(string folder)
{
    private readonly string _file = Path.Join(folder, "port");

    /// <returns>The port; after a crash or in a copied folder one that may be somebody else's by now. 0: none.</returns>
    public int Read()
    {
        try
        {
            return ushort.TryParse(File.ReadAllText(_file), out ushort port) ? port : 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return 0;
        }
    }

    /// <remarks>On a full disk there is none rather than the last server's: that port may be anybody's now.</remarks>
    public void Write(int port)
    {
        if (!Guard.TryOnDisk("Other servers on this folder don't hear of this one", () => SafeFile.Write(_file, Encoding.ASCII.GetBytes($"{port}"))))
            Guard.TryOnDisk("They look for one that has ended", () => File.Delete(_file));
    }
}
