/*
 * Turns a ground map into one block of bytes and back. Write copies the arrays' memory as it
 * stands behind a fixed header, then puts a checksum into that header. Read goes the other way and
 * checks each part before it relies on it: size, magic number, checksum, lengths, body size,
 * points and corner indices. Whatever fails ends in an InvalidDataException, so no map is built
 * from it.
 */
using System.IO.Hashing;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace HLVEngine.Navigation;

/// <summary>The ground of a map as a file: a header, the points, the triangles and the cells.</summary>
public static class GroundFile
{
    private const uint Magic = 0x31445247; // "GRD1"

    /// <summary>Metres from the middle of the world. A map that reaches further takes all memory for its look-up.</summary>
    private const float FarthestPoint = 100_000f;

    /// <summary>Metres.</summary>
    private const float LargestBody = 1000f;

    public static byte[] Write(GroundMap map)
    {
        ReadOnlySpan<byte> points = MemoryMarshal.AsBytes<Vector3>(map.Points), triangles = MemoryMarshal.AsBytes<int>(map.Triangles);
        Header header = new()
        {
            Magic = Magic,
            PointBytes = points.Length,
            TriangleBytes = triangles.Length,
            BodyRadius = map.BodyRadius,
            BodyHeight = map.BodyHeight,
            CellsLeft = map.Cells.Left,
            CellsNear = map.Cells.Near,
            CellsWidth = map.Cells.Width,
        };
        byte[] file = [.. MemoryMarshal.AsBytes(new ReadOnlySpan<Header>(in header)), .. points, .. triangles, .. map.Cells.Bits];
        // Comes last because the checksum covers the rest of the header and all data, which must
        // be in place by then. It is written straight into the finished array.
        MemoryMarshal.AsRef<Header>(file.AsSpan()).Checksum = XxHash3.HashToUInt64(file.AsSpan(Header.CheckedStart));
        return file;
    }

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static GroundMap Read(ReadOnlySpan<byte> file)
    {
        int start = Unsafe.SizeOf<Header>();
        if (file.Length < start)
            throw new InvalidDataException("it is too short");
        Header header = MemoryMarshal.Read<Header>(file);
        if (header.Magic != Magic)
            throw new InvalidDataException("it isn't the ground of a map");
        if (header.Checksum != XxHash3.HashToUInt64(file[Header.CheckedStart..]))
            throw new InvalidDataException("its checksum is wrong");
        // The sum is made in long, since two large int lengths could overflow and pass as small. A
        // point takes 12 bytes and a triangle three indices, also 12, so other lengths would cut
        // one in half.
        if (header.PointBytes < 0 || header.TriangleBytes < 0 || (long)start + header.PointBytes + header.TriangleBytes > file.Length
            || header.PointBytes % Unsafe.SizeOf<Vector3>() != 0 || header.TriangleBytes % (3 * sizeof(int)) != 0 || header.CellsWidth < 0)
            throw new InvalidDataException("its header is wild");
        // Asked as "not within the range" so that NaN, which fails every comparison, is refused
        // too.
        if (!(header.BodyRadius is >= 0f and < LargestBody && header.BodyHeight is >= 0f and < LargestBody))
            throw new InvalidDataException($"nobody is {header.BodyRadius} m wide and {header.BodyHeight} m high");
        Vector3[] points = MemoryMarshal.Cast<byte, Vector3>(file.Slice(start, header.PointBytes)).ToArray();
        foreach (Vector3 point in points)
        {
            if (!(point.LengthSquared() < FarthestPoint * FarthestPoint))
                throw new InvalidDataException($"a corner lies at {point}");
        }
        int[] triangles = MemoryMarshal.Cast<byte, int>(file.Slice(start + header.PointBytes, header.TriangleBytes)).ToArray();
        foreach (int point in triangles)
        {
            // As uint a negative index becomes huge, so one comparison catches both ends: -1 turns
            // into 4,294,967,295.
            if ((uint)point >= (uint)points.Length)
                throw new InvalidDataException("a triangle lacks a corner");
        }
        // The header holds no length for the cells: they are whatever follows the triangles.
        byte[] cells = file[(start + header.PointBytes + header.TriangleBytes)..].ToArray();
        return new(points, triangles, header.BodyRadius, header.BodyHeight, new(header.CellsLeft, header.CellsNear, header.CellsWidth, cells));
    }

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private struct Header
    {
        /// <summary>
        /// 4 + 8 = 12, the offset just behind the checksum. This holds only with Pack = 1; with
        /// default alignment the checksum would take bytes 8 to 15 and so be part of what it
        /// covers.
        /// </summary>
        public const int CheckedStart = sizeof(uint) + sizeof(ulong);

        public uint Magic;
        public ulong Checksum; // of all that follows
        public int PointBytes;
        public int TriangleBytes;
        public float BodyRadius;
        public float BodyHeight;
        public int CellsLeft;
        public int CellsNear;
        public int CellsWidth;
    }
}
