namespace Client.Net.Filters;

/// <summary>Changes the bytes of a connection on their way, block by block in the order of the stream.</summary>
/// <remarks>One thread at a time, save for <see cref="Create(string)"/>.</remarks>
public abstract class Security
{
    /// <summary>The filters under their numbers.</summary>
    private static readonly Func<Security>[] Makers =
    [
        () => new RandomSecurity(),
        () => new NullSecurity(),
        () => new ArcFourSecurity(),
        () => new Md5Hash(),
        () => new HmacMd5Hash(),
        () => new CompressArcFourSecurity(),
        () => new DecompressArcFourSecurity(),
        () => new DecompressSecurity(),
    ];

    private static readonly string[] Names =
    [
        "RANDOM", "NULLSECURITY", "ARCFOURSECURITY", "MD5HASH", "HMAC_MD5HASH",
        "COMPRESSARCFOURSECURITY", "DECOMPRESSARCFOURSECURITY", "DECOMPRESSSECURITY",
    ];

    /// <summary>A new filter by its name or number, in any letter case; an unknown one lets everything through.</summary>
    public static Security Create(string name)
    {
        int number = Array.FindIndex(Names, known => known.Equals(name, StringComparison.OrdinalIgnoreCase));
        return Create(number < 0 && int.TryParse(name, out int parsed) ? parsed : number);
    }

    public static Security Create(int number)
        => (uint)number < (uint)Makers.Length ? Makers[number]() : new NullSecurity();

    /// <summary>Sets the key. Filters without one ignore it.</summary>
    public virtual void SetParameter(Octets key) { }

    /// <summary>Changes a block in its place.</summary>
    /// <returns>The same buffer.</returns>
    public virtual Octets Update(Octets data) => data;

    /// <summary>Writes the result of a computation over all blocks.</summary>
    /// <returns>The same buffer.</returns>
    public virtual Octets Final(Octets data) => data;

    /// <summary>A filter that goes on from the same state.</summary>
    public abstract Security Clone();
}
