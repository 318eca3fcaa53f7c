using System.Security.Cryptography;
using System.Text;
using Engine.Assets;

namespace Client.Net.Protocols;

/// <summary>The password for the name that the login offers first. Each installation makes up its own, so that no other user of the machine knows it.</summary>
/// <remarks>It lies beside the accounts, since the one is worth nothing without the other. Accounts without it are an older game's, which go on with theirs.</remarks>
public static class FirstPassword
{
    private const int Letters = 16;

    /// <summary>It is kept twice: nobody has ever seen it, so nobody could type it when one file is damaged.</summary>
    private static string[] Files => [PathOf("password"), PathOf("password.copy")];

    /// <summary>Makes it up where there is none. Must come before the server starts, and with it the first account.</summary>
    public static void Make() => Guard.TryOnDisk("The first password can't be kept", static () =>
    {
        SafeFile.MakePrivate(ServerIdentity.FolderBesideGame, isOurs: true);
        if (Find() is null && File.Exists(PathOf("accounts.json")))
            return;
        foreach (string file in Files.Where(static file => Read(file) is null))
            SafeFile.Change(file, static () => Encoding.ASCII.GetBytes(Find() ?? RandomNumberGenerator.GetHexString(Letters)));
    });

    /// <param name="former">What it was in every older installation.</param>
    public static string? Or(string? former)
    {
        string? made = null;
        Guard.TryOnDisk("The first password can't be read", () => made = Find());
        return made ?? former;
    }

    private static string PathOf(string name) => Path.Join(ServerIdentity.FolderBesideGame, name);

    private static string? Find() => Files.Select(Read).FirstOrDefault(static password => password is not null);

    private static string? Read(string file)
        => File.Exists(file) && File.ReadAllText(file) is { Length: Letters } password && password.All(char.IsAsciiHexDigit) ? password : null;
}
