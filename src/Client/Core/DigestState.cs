using System.Security.Cryptography;

namespace Client.Core;

/// <summary>Computes MD5 digests, by which files and packets are told apart. No protection against forgery.</summary>
public sealed class DigestState
{
    private DigestState() { }

    public static DigestState Create() => new();

    /// <returns>16 bytes.</returns>
    public byte[] ComputeHash(byte[] data) => MD5.HashData(data);

    /// <summary>Reads a stream from where it stands to its end.</summary>
    /// <returns>16 bytes.</returns>
    public byte[] ComputeHash(Stream stream) => MD5.HashData(stream);
}
