using Client.Net.Buffers;

namespace Client.Net.Filters;

/// <summary>Changes the bytes of a connection on their way, block by block in the order of the stream.</summary>
/// <remarks>One thread at a time, save for <see cref="Create(string)"/>.</remarks>
public abstract class Security
{
    private static readonly (string Name, Security Filter)[] Prototypes =
    [
        ("RANDOM", new RandomSecurity()),
        ("NULLSECURITY", new NullSecurity()),
        ("ARCFOURSECURITY", new ArcFourSecurity()),
        ("MD5HASH", new Md5Hash()),
        ("HMAC_MD5HASH", new HmacMd5Hash()),
        ("COMPRESSARCFOURSECURITY", new CompressArcFourSecurity()),
        ("DECOMPRESSARCFOURSECURITY", new DecompressArcFourSecurity()),
        ("DECOMPRESSSECURITY", new DecompressSecurity()),
    ];

    /// <summary>The number that the filter can be made by.</summary>
    public int filterType => Array.FindIndex(Prototypes, prototype => prototype.Filter.GetType() == GetType());

    /// <summary>A filter by its name or number, in any letter case; an unknown one lets everything through.</summary>
    public static Security Create(string name)
    {
        for (int number = 0; number < Prototypes.Length; number++)
        {
            if (Prototypes[number].Name.Equals(name, StringComparison.OrdinalIgnoreCase) || name == $"{number}")
                return Prototypes[number].Filter.Clone();
        }
        return new NullSecurity();
    }

    public static Security Create(int number) => Create($"{number}");

    /// <summary>Sets the key. Filters without one ignore it.</summary>
    public virtual void SetParameter(Octets key) { }

    /// <summary>Writes the key, for filters that give theirs away; none does.</summary>
    public virtual void GetParameter(Octets key) { }

    /// <summary>Changes a block in its place.</summary>
    /// <returns>The same buffer.</returns>
    public virtual Octets Update(Octets data) => data;

    /// <summary>Writes the result of a computation over all blocks.</summary>
    /// <returns>The same buffer.</returns>
    public virtual Octets Final(Octets data) => data;

    /// <summary>A filter that goes on from the same state.</summary>
    public abstract Security Clone();
}
