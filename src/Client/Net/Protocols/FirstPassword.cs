using System.Security.Cryptography;
using System.Text;
using Engine.Assets;

namespace Client.Net.Protocols;

/// <summary>The password for the name that the login offers first. Each installation makes up its own, so that no other user of the machine knows it.</summary>
/// <remarks>It lies beside the accounts, since the one is worth nothing without the other. Accounts without it are an older game's, which go on with theirs.</remarks>
public static class FirstPassword
{
    private const int Letters = 16;

    /// <summary>Makes it up where there is none. Must come before the first account, also one of a guest who is there before the player.</summary>
    /// <param name="folder">Where a server keeps its accounts.</param>
    public static void Make(string folder) => Guard.TryOnDisk("The first password can't be kept", () =>
    {
        if (Find(folder) is null && FilesIn(folder).Append(Path.Join(folder, "accounts.json")).Any(File.Exists))
            return; // an older game's accounts, or somebody's own file
        foreach (string file in FilesIn(folder).Where(static file => Read(file) is null))
            SafeFile.Change(file, () => Encoding.ASCII.GetBytes(Find(folder) ?? RandomNumberGenerator.GetHexString(Letters)));
    });

    /// <param name="folder">Where a server keeps its accounts.</param>
    /// <returns>None where an older game has begun.</returns>
    public static string? In(string folder)
    {
        string? made = null;
        Guard.TryOnDisk("The first password can't be read", () => made = Find(folder));
        return made;
    }

    /// <remarks>It is kept twice: nobody has ever seen it, so nobody could type it when one file is damaged.</remarks>
    private static string[] FilesIn(string folder) => [Path.Join(folder, "password"), Path.Join(folder, "password.copy")];

    private static string? Find(string folder) => FilesIn(folder).Select(Read).FirstOrDefault(static password => password is not null);

    private static string? Read(string file)
        => File.Exists(file) && File.ReadAllText(file) is { Length: Letters } password && password.All(char.IsAsciiHexDigit) ? password : null;
}
