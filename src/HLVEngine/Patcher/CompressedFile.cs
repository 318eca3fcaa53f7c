using System.Buffers.Binary;
using System.IO.Compression;

namespace HLVEngine.Patcher;

/// <summary>The form of the files in an update archive: a mark, the length, and the deflated content.</summary>
public static class CompressedFile
{
    private const uint Mark = 0x5A564C48; // "HLVZ"
    private const int LargestExpansion = 1032; // what a byte can hold at best
    private const int HeaderSize = sizeof(uint) + sizeof(int);

    /// <summary>Replaces a file by its compressed form.</summary>
    /// <returns>0; another number when the file can't be written.</returns>
    public static int AFilePackage_Compress(string path, ReadOnlySpan<byte> data)
    {
        try
        {
            using FileStream file = File.Create(path);
            Span<byte> header = stackalloc byte[HeaderSize];
            BinaryPrimitives.WriteUInt32LittleEndian(header, Mark);
            BinaryPrimitives.WriteInt32LittleEndian(header[sizeof(uint)..], data.Length);
            file.Write(header);
            using DeflateStream deflater = new(file, CompressionLevel.Optimal);
            deflater.Write(data);
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LibraryLog.Error($"{path} can't be compressed: {error.Message}");
            return 1;
        }
    }

    /// <param name="compressed">A file of this form, with its length.</param>
    /// <param name="most">Bytes that the content may have.</param>
    /// <exception cref="InvalidDataException">The file is damaged, or too long.</exception>
    internal static byte[] Expand(Stream compressed, long most)
    {
        Span<byte> header = stackalloc byte[HeaderSize];
        if (compressed.ReadAtLeast(header, HeaderSize, throwOnEndOfStream: false) < HeaderSize || BinaryPrimitives.ReadUInt32LittleEndian(header) != Mark)
            throw new InvalidDataException("a file isn't compressed as it should be");
        int length = BinaryPrimitives.ReadInt32LittleEndian(header[sizeof(uint)..]);
        if (length < 0 || length > Math.Min(most, Math.Min(compressed.Length * LargestExpansion, Array.MaxLength)))
            throw new InvalidDataException($"a file of {(uint)length} bytes is too long");
        byte[] content = GC.AllocateUninitializedArray<byte>(length);
        using DeflateStream inflater = new(compressed, CompressionMode.Decompress, leaveOpen: true);
        if (inflater.ReadAtLeast(content, length, throwOnEndOfStream: false) < length || inflater.ReadByte() >= 0)
            throw new InvalidDataException("a file hasn't the length that it names");
        return content;
    }
}
