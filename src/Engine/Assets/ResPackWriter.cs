using System.IO.Hashing;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine.Assets;

/// <summary>Collects assets and writes them as one pack.</summary>
public sealed class ResPackWriter
{
    /// <summary>The layout's version: packs of another one must be made anew.</summary>
    public const int Version = ResPackFormat.Version;

    private readonly List<(string Name, ReadOnlyMemory<byte> Content)> _assets = [];

    /// <param name="name">The asset's path; its extension says of which kind it is.</param>
    /// <param name="content">The bytes that the kind's reader will get.</param>
    public void Add(string name, ReadOnlyMemory<byte> content) => _assets.Add((name, content));

    public byte[] ToBytes()
    {
        byte[][] names = [.. _assets.Select(asset => Encoding.UTF8.GetBytes(asset.Name))];
        int indexStart = Unsafe.SizeOf<ResPackFormat.Header>();
        int namesStart = indexStart + _assets.Count * Unsafe.SizeOf<ResPackFormat.Entry>();
        int contentStart = namesStart + names.Sum(name => name.Length);
        byte[] pack = new byte[contentStart + _assets.Sum(asset => (long)asset.Content.Length)];

        Span<ResPackFormat.Entry> entries = MemoryMarshal.Cast<byte, ResPackFormat.Entry>(pack.AsSpan(indexStart, namesStart - indexStart));
        int nameAt = namesStart, contentAt = contentStart;
        for (int i = 0; i < entries.Length; i++)
        {
            ReadOnlySpan<byte> content = _assets[i].Content.Span;
            entries[i] = new()
            {
                Start = contentAt,
                Length = content.Length,
                NameLength = names[i].Length,
                Checksum = XxHash3.HashToUInt64(content),
            };
            names[i].CopyTo(pack, nameAt);
            content.CopyTo(pack.AsSpan(contentAt));
            nameAt += names[i].Length;
            contentAt += content.Length;
        }
        MemoryMarshal.Write(pack, new ResPackFormat.Header
        {
            Magic = ResPackFormat.Magic,
            Version = ResPackFormat.Version,
            Count = entries.Length,
            NameBytes = contentStart - namesStart,
            Length = pack.LongLength,
            IndexChecksum = XxHash3.HashToUInt64(pack.AsSpan(indexStart, contentStart - indexStart)),
        });
        return pack;
    }
}
