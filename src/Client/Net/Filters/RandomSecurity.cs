using System.Security.Cryptography;
using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Replaces bytes by random ones that nobody can foresee: keys are made of them.</summary>
public sealed class RandomSecurity : Security
{
    public override Octets Update(Octets data)
    {
        RandomNumberGenerator.Fill(data.Span);
        return data;
    }

    public override Security Clone() => this;
}
