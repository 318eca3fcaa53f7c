using System.Security.Cryptography;
using System.Text;
using Engine.Assets;

namespace Client.Net.Protocols;

/// <summary>What a server calls itself towards a player, so that what it says of him counts for it alone. An address may be another server's tomorrow.</summary>
/// <remarks>It follows from a secret in the server's folder and is told after the login only, so no other server can learn it.</remarks>
[ForScripts]
public static class ServerIdentity
{
    private const int SecretSize = 32;

    /// <summary>Where a server keeps everything when nobody names another folder.</summary>
    [NotForScripts]
    public static string UsualFolder => AppPaths.UsualFolderOf("server");

    /// <summary>Where the server beside the game keeps everything.</summary>
    [NotForScripts]
    public static string FolderBesideGame { get; set; } = UsualFolder;

    /// <returns>What the server beside the game calls itself; none as long as there was no such server.</returns>
    public static string? BesideGame(string player)
    {
        byte[]? secret = null;
        Guard.TryOnDisk("Nobody knows the server beside the game", () => secret = Read(FolderBesideGame));
        return secret is null ? null : Of(secret, player);
    }

    [NotForScripts]
    public static string Of(byte[] secret, string player)
        => Convert.ToHexStringLower(HMACSHA256.HashData(secret, Encoding.UTF8.GetBytes(player.ToLowerInvariant())));

    /// <summary>The secret of a server, which it makes up at its first start.</summary>
    /// <exception cref="IOException">It can't be read or kept. Under another name at each start, nobody would find again what players have there.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
    [NotForScripts]
    public static byte[] SecretOf(string folder)
    {
        if (Read(folder) is { } known)
            return known;
        byte[] made = RandomNumberGenerator.GetBytes(SecretSize);
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(FileIn(folder), made); // half of it counts as none
        return made;
    }

    private static byte[]? Read(string folder)
        => File.Exists(FileIn(folder)) && File.ReadAllBytes(FileIn(folder)) is { Length: SecretSize } secret ? secret : null;

    private static string FileIn(string folder) => Path.Join(folder, "identity");
}
