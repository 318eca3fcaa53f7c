using System.Security.Cryptography;
using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Gathers what passes and gives its MD5 digest.</summary>
public sealed class Md5Hash : Security
{
    private readonly Octets _gathered = new();

    /// <summary>The digest of a buffer, 16 bytes.</summary>
    public static Octets Digest(Octets data) => new(MD5.HashData(data.Span));

    public override Octets Update(Octets data)
    {
        _gathered.Append(data.Span);
        return data;
    }

    /// <summary>Replaces the content by the digest of what has passed, and begins anew.</summary>
    public override Octets Final(Octets data)
    {
        data.replace(MD5.HashData(_gathered.Span));
        _gathered.Clear();
        return data;
    }

    public override Security Clone()
    {
        Md5Hash clone = new();
        clone.Update(_gathered);
        return clone;
    }
}
