using System.Security.Cryptography;
using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Gathers what passes and gives its MD5 digest.</summary>
public class Md5Hash : Security
{
    private Octets _gathered = new();

    /// <summary>The digest of a buffer, 16 bytes.</summary>
    public static Octets Digest(Octets data) => new(MD5.HashData(data.Span));

    public override Octets Update(Octets data)
    {
        _gathered.Append(data.Span);
        return data;
    }

    /// <summary>Replaces the content by the digest of what has passed, 16 bytes, and begins anew.</summary>
    public override Octets Final(Octets data)
    {
        data.replace(Compute(_gathered.Span));
        _gathered.Clear();
        return data;
    }

    public override Security Clone()
    {
        var clone = (Md5Hash)MemberwiseClone();
        clone._gathered = _gathered.Clone();
        return clone;
    }

    protected virtual byte[] Compute(ReadOnlySpan<byte> data) => MD5.HashData(data);
}
