using System.Text;

namespace Client.Res.Bundles;

/// <summary>The header in front of every bundle: its kind, its flags and the bundles it needs.</summary>
/// <remarks>
/// Four 32-bit integers (version 1, kind, flags, number of dependencies), then two strings for each dependency, each
/// with its length in 7-bit groups. The engine's pack follows at once. Read-only once it has been loaded.
/// </remarks>
public sealed class BundleHeaderReader
{
    /// <summary>The kind of bundles whose asset is a material that gets its textures from its dependencies.</summary>
    public const int MaterialKind = 1;

    /// <summary>The cache never releases the bundle.</summary>
    public const int NeverRelease = 2;

    /// <summary>The bundle is copied to a loose file at its first load and opened from there.</summary>
    public const int SplitCache = 4;

    /// <summary>The layout's version: bundles of another one must be made anew.</summary>
    public const int Version = 1;

    private const int ShortestDependency = 2; // two empty strings

    public int kind;
    public int flags;
    public DependencyEntry[] dependencies = [];

    /// <summary>Reads a header and leaves the stream at the first byte after it.</summary>
    /// <exception cref="IOException">The header ends early or is damaged.</exception>
    public void Load(Stream stream)
    {
        using BinaryReader reader = new(stream, Encoding.UTF8, leaveOpen: true);
        reader.ReadInt32();
        kind = reader.ReadInt32();
        flags = reader.ReadInt32();
        int count = reader.ReadInt32();
        if (count < 0 || count > (stream.Length - stream.Position) / ShortestDependency)
            throw new EndOfStreamException($"the header can't hold {count} dependencies");
        dependencies = new DependencyEntry[count];
        for (int i = 0; i < count; i++)
            dependencies[i] = new(ReadString(reader), ResourceCache.NormalizePath(ReadString(reader)));
    }

    public void Save(Stream stream)
    {
        using BinaryWriter writer = new(stream, Encoding.UTF8, leaveOpen: true);
        writer.Write(Version);
        writer.Write(kind);
        writer.Write(flags);
        writer.Write(dependencies.Length);
        foreach (DependencyEntry dependency in dependencies)
        {
            writer.Write(dependency.propertyName);
            writer.Write(dependency.path);
        }
    }

    private static string ReadString(BinaryReader reader)
    {
        int length;
        try
        {
            length = reader.Read7BitEncodedInt();
        }
        catch (FormatException error)
        {
            throw new IOException("the header has a wild text length", error);
        }
        Stream stream = reader.BaseStream;
        if (length < 0 || length > stream.Length - stream.Position)
            throw new EndOfStreamException($"the header can't hold a text of {length} bytes");
        return Encoding.UTF8.GetString(reader.ReadBytes(length));
    }
}
