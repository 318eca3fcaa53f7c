using System.IO.Compression;

namespace HLVEngine;

public static class Inflation
{
    /// <summary>Unpacks a zlib stream that holds exactly as many bytes as the destination.</summary>
    /// <returns>False when the stream is damaged or holds more or less.</returns>
    public static unsafe bool exp_zlib_uncompress(ReadOnlySpan<byte> source, Span<byte> destination)
    {
        if (source.IsEmpty)
            return false; // even a stream that holds nothing has a header
        fixed (byte* start = source)
        {
            using UnmanagedMemoryStream packed = new(start, source.Length);
            using ZLibStream inflated = new(packed, CompressionMode.Decompress);
            try
            {
                return inflated.ReadAtLeast(destination, destination.Length, throwOnEndOfStream: false) == destination.Length
                    && inflated.ReadByte() < 0;
            }
            catch (Exception error) when (error is InvalidDataException or IOException) // the second when it wants a dictionary
            {
                return false;
            }
        }
    }
}
