using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;
using Engine;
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
        _secrets = new(Read(file), StringComparer.OrdinalIgnoreCase);
    }

    /// <returns>Whether the password is the one of that name.</returns>
    public bool LogIn(string name, string password)
    {
        if (_secrets.TryGetValue(name, out string? secret) || !_secrets.TryAdd(name, secret = MakeSecret(password)))
            return IsRight(password, _secrets[name]);
        Save();
        return true;
    }

    /// <remarks>With a damaged file the names are free again; it is kept beside the new one.</remarks>
    private static Dictionary<string, string> Read(string file)
    {
        try
        {
            Dictionary<string, string> secrets = File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file)) ?? [] : [];
            return secrets.Values.All(secret => Convert.FromBase64String(secret).Length == SaltSize + DigestSize)
                ? new(secrets, StringComparer.OrdinalIgnoreCase)
                : throw new FormatException("a password's digest has the wrong length");
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException)
        {
            Log.Error($"the accounts are damaged and start anew; the old ones are now in {SafeFile.SetAside(file)}: {error.Message}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the accounts can't be read: {error.Message}");
        }
        return [];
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
        try
        {
            lock (_secrets)
                SafeFile.Write(_file, JsonSerializer.SerializeToUtf8Bytes(_secrets));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the accounts can't be saved: {error.Message}");
        }
    }
}
