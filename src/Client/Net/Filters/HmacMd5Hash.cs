using System.Security.Cryptography;
using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Gathers what passes and gives its MD5 digest under a key (HMAC).</summary>
public sealed class HmacMd5Hash : Security
{
    private readonly Octets _key = new();
    private readonly Octets _gathered = new();

    public override void SetParameter(Octets key) => _key.replace(key.Span);

    public override Octets Update(Octets data)
    {
        _gathered.Append(data.Span);
        return data;
    }

    /// <summary>Replaces the content by the digest of what has passed, 16 bytes, and begins anew.</summary>
    public override Octets Final(Octets data)
    {
        data.replace(HMACMD5.HashData(_key.Span, _gathered.Span));
        _gathered.Clear();
        return data;
    }

    public override Security Clone()
    {
        HmacMd5Hash clone = new();
        clone.SetParameter(_key);
        clone.Update(_gathered);
        return clone;
    }
}
