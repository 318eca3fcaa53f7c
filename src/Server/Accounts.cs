using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;
using Engine.Assets;

namespace GameServer;

/// <summary>Names and what proves them. A name belongs to whoever uses it first. Any thread.</summary>
internal sealed class Accounts
{
    private const int Rounds = 100_000;
    private const int SaltSize = 16, DigestSize = 32;

    private readonly string _file;
    private readonly ConcurrentDictionary<string, string> _secrets; // salt and digest of the password

    /// <param name="file">Is made when the first player comes.</param>
    public Accounts(string file)
    {
        _file = file;
        _secrets = new(
            File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))! : [],
            StringComparer.OrdinalIgnoreCase);
    }

    /// <returns>Whether the password is the one of that name.</returns>
    public bool LogIn(string name, string password)
    {
        if (_secrets.TryGetValue(name, out string? secret) || !_secrets.TryAdd(name, secret = MakeSecret(password)))
            return IsRight(password, _secrets[name]);
        Save();
        return true;
    }

    private static string MakeSecret(string password)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(SaltSize);
        return Convert.ToBase64String([.. salt, .. Digest(password, salt)]);
    }

    private static bool IsRight(string password, string secret)
    {
        byte[] known = Convert.FromBase64String(secret);
        return CryptographicOperations.FixedTimeEquals(known.AsSpan(SaltSize), Digest(password, known[..SaltSize]));
    }

    private static byte[] Digest(string password, byte[] salt)
        => Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, DigestSize);

    private void Save()
    {
        lock (_secrets)
            SafeFile.Write(_file, JsonSerializer.SerializeToUtf8Bytes(_secrets));
    }
}
