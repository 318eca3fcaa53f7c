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
            using PackedBytes packed = new(start, source.Length);
            using ZLibStream inflated = new(packed, CompressionMode.Decompress);
            try
            {
                return inflated.ReadAtLeast(destination, destination.Length, throwOnEndOfStream: false) == destination.Length
                    && inflated.ReadByte() < 0
                    && !packed.WereTooFew;
            }
            catch (Exception error) when (error is InvalidDataException or IOException) // the second when it wants a dictionary
            {
                return false;
            }
        }
    }

    /// <summary>Notices when the inflater wants more than there is: then the checksum at the end is missing.</summary>
    private sealed unsafe class PackedBytes(byte* start, long length) : UnmanagedMemoryStream(start, length)
    {
        public bool WereTooFew { get; private set; }

        public override int Read(byte[] buffer, int offset, int count)
        {
            int read = base.Read(buffer, offset, count);
            WereTooFew |= read == 0;
            return read;
        }
    }
}
