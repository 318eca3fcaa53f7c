using System.Security.Cryptography;
using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Gathers what passes and gives its MD5 digest under a key (HMAC).</summary>
public sealed class HmacMd5Hash : Md5Hash
{
    private byte[] _key = [];

    public override void SetParameter(Octets key) => _key = key.getBytes();

    protected override byte[] Compute(ReadOnlySpan<byte> data) => HMACMD5.HashData(_key, data);
}
