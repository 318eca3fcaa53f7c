using System.Buffers;
using System.Buffers.Binary;
using System.IO.Compression;
using System.IO.Hashing;

namespace Engine.Rendering.Textures;

/// <summary>Reads a PNG file of any kind.</summary>
/// <remarks>Most pictures are PNG, and with the system's inflation they load several times faster than through a decoder in C#.</remarks>
internal sealed class PngReader
{
    private const int LongestExpansion = 1032; // what a byte can hold at best

    private static readonly byte[] Signature = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];

    /// <summary>The passes of an interlaced picture (Adam7): first column and row, then the steps to the next.</summary>
    private static readonly Pass[] Interlaced = [new(0, 0, 8, 8), new(4, 0, 8, 8), new(0, 4, 4, 8), new(2, 0, 4, 4), new(0, 2, 2, 4), new(1, 0, 2, 2), new(0, 1, 1, 2)];
    private static readonly Pass[] RowByRow = [new(0, 0, 1, 1)];

    private readonly byte[] _packed; // all parts of the pixels, one after the other
    private int _packedLength;
    private int _width, _height, _depth, _samples; // bits in a sample, samples in a pixel
    private bool _hasPalette, _hasAlpha;
    private Pass[] _passes = RowByRow;
    private byte[] _palette = [], _transparency = [];

    /// <param name="file">All of it.</param>
    /// <param name="mostPixels">Larger pictures are refused.</param>
    /// <param name="room">As long as the file; it is needed until the picture is read.</param>
    private PngReader(ReadOnlySpan<byte> file, int mostPixels, byte[] room)
    {
        _packed = room;
        file = file[Signature.Length..];
        for (bool isFirst = true; file.Length >= 12; isFirst = false) // length, name, content, checksum
        {
            uint length = BinaryPrimitives.ReadUInt32BigEndian(file);
            Require(length <= file.Length - 12, "cut");
            ReadOnlySpan<byte> name = file.Slice(4, 4), content = file.Slice(8, (int)length);
            bool isNeeded = (name[0] & 0x20) == 0;
            Require(!isNeeded || Crc32.HashToUInt32(file.Slice(4, 4 + (int)length)) == BinaryPrimitives.ReadUInt32BigEndian(file[(8 + (int)length)..]), "damaged");
            Require(isFirst == name.SequenceEqual("IHDR"u8), "without a header");
            if (isFirst)
                ReadHeader(content, mostPixels);
            else if (name.SequenceEqual("PLTE"u8))
                _palette = content.ToArray();
            else if (name.SequenceEqual("tRNS"u8))
                _transparency = content.ToArray();
            else if (name.SequenceEqual("IDAT"u8))
            {
                content.CopyTo(_packed.AsSpan(_packedLength));
                _packedLength += content.Length;
            }
            else if (name.SequenceEqual("IEND"u8))
                break;
            file = file[(12 + (int)length)..];
        }
        Require(_width > 0, "without a header");
        _hasAlpha |= _transparency.Length > 0;
    }

    private int BitsPerPixel => _depth * _samples;

    public static bool IsPng(ReadOnlySpan<byte> file) => file.StartsWith(Signature);

    /// <exception cref="InvalidDataException">The file is damaged, or the picture is too large.</exception>
    /// <exception cref="EndOfStreamException">Pixels are missing.</exception>
    public static DecodedImage Read(ReadOnlySpan<byte> file, int mostPixels)
    {
        byte[] room = ArrayPool<byte>.Shared.Rent(file.Length); // loading many pictures shouldn't make the garbage collector halt the game
        try
        {
            return new PngReader(file, mostPixels, room).ReadPixels();
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(room);
        }
    }

    private void ReadHeader(ReadOnlySpan<byte> content, int mostPixels)
    {
        Require(content.Length == 13, "damaged");
        _width = BinaryPrimitives.ReadInt32BigEndian(content);
        _height = BinaryPrimitives.ReadInt32BigEndian(content[4..]);
        Require(_width > 0 && _height > 0 && (long)_width * _height <= mostPixels, $"of {_width} x {_height} pixels");
        _depth = content[8];
        int kind = content[9];
        _hasPalette = kind == 3;
        _hasAlpha = kind is 4 or 6;
        _samples = kind switch { 2 => 3, 4 => 2, 6 => 4, _ => 1 };
        Require((kind, _depth) is (0 or 2 or 4 or 6, 8 or 16) or (0, 1 or 2 or 4) or (3, 1 or 2 or 4 or 8), "of an unknown kind");
        Require(content[10] == 0 && content[11] == 0 && content[12] <= 1, "of an unknown kind");
        _passes = content[12] == 1 ? Interlaced : RowByRow;
    }

    private DecodedImage ReadPixels()
    {
        Require(_passes.Sum(LengthOf) <= (long)_packedLength * LongestExpansion, "cut");
        int bytesPerPixel = _hasAlpha ? 4 : 3;
        byte[] pixels = GC.AllocateUninitializedArray<byte>(_width * _height * bytesPerPixel); // every one is written, or the file refused
        int step = Math.Max(BitsPerPixel / 8, 1); // from a byte to the same one of the pixel before
        using ZLibStream inflated = new(new MemoryStream(_packed, 0, _packedLength), CompressionMode.Decompress);
        foreach (Pass pass in _passes)
        {
            (int columns, int rows) = SizeOf(pass);
            if (columns == 0)
                continue;
            byte[] line = new byte[RowLength(columns)], above = new byte[line.Length];
            for (int row = 0; row < rows; row++)
            {
                inflated.ReadExactly(line);
                Restore(line[0], line.AsSpan(1), above.AsSpan(1), step);
                Span<byte> target = pixels.AsSpan(((pass.Top + row * pass.RowStep) * _width + pass.Left) * bytesPerPixel);
                if (_depth == 8 && _samples == bytesPerPixel && pass.ColumnStep == 1)
                    line.AsSpan(1).CopyTo(target);
                else
                    Expand(line.AsSpan(1), columns, target, bytesPerPixel, pass.ColumnStep * bytesPerPixel);
                (line, above) = (above, line);
            }
        }
        return new(_width, _height, bytesPerPixel, pixels);
    }

    private (int Columns, int Rows) SizeOf(Pass pass)
        => ((_width - pass.Left + pass.ColumnStep - 1) / pass.ColumnStep, (_height - pass.Top + pass.RowStep - 1) / pass.RowStep);

    private int RowLength(int columns) => 1 + (columns * BitsPerPixel + 7) / 8; // the first byte tells how the row is written

    private long LengthOf(Pass pass)
    {
        (int columns, int rows) = SizeOf(pass);
        return columns == 0 ? 0 : (long)RowLength(columns) * rows;
    }

    /// <summary>A row holds its differences from its neighbours, of one of five kinds.</summary>
    private static void Restore(byte filter, Span<byte> line, ReadOnlySpan<byte> above, int step)
    {
        above = above[..line.Length]; // spares the loops their range checks
        switch (filter)
        {
            case 0:
                break;
            case 1:
                for (int i = step; i < line.Length; i++)
                    line[i] += line[i - step];
                break;
            case 2:
                for (int i = 0; i < line.Length; i++)
                    line[i] += above[i];
                break;
            case 3:
                for (int i = 0; i < line.Length; i++)
                    line[i] += (byte)(((i < step ? 0 : line[i - step]) + above[i]) / 2);
                break;
            case 4:
                for (int i = 0; i < line.Length; i++)
                    line[i] += i < step ? above[i] : Nearest(line[i - step], above[i], above[i - step]);
                break;
            default:
                throw new InvalidDataException("the picture is damaged");
        }
    }

    /// <summary>The Paeth predictor: whichever of the three neighbours lies closest to left + above - corner.</summary>
    private static byte Nearest(int left, int above, int corner)
    {
        int toLeft = Math.Abs(above - corner), toAbove = Math.Abs(left - corner), toCorner = Math.Abs(left + above - 2 * corner);
        return (byte)(toLeft <= toAbove && toLeft <= toCorner ? left : toAbove <= toCorner ? above : corner);
    }

    private void Expand(ReadOnlySpan<byte> line, int columns, Span<byte> target, int bytesPerPixel, int step)
    {
        for (int column = 0; column < columns; column++)
        {
            Span<byte> pixel = target.Slice(column * step, bytesPerPixel);
            if (_hasPalette)
                ExpandIndex(SampleAt(line, column), pixel);
            else
                ExpandSamples(line, column * _samples, pixel);
        }
    }

    private void ExpandIndex(int index, Span<byte> pixel)
    {
        _palette.AsSpan(index * 3, 3).CopyTo(pixel);
        if (_hasAlpha)
            pixel[3] = index < _transparency.Length ? _transparency[index] : (byte)255;
    }

    private void ExpandSamples(ReadOnlySpan<byte> line, int first, Span<byte> pixel)
    {
        int colors = _samples >= 3 ? 3 : 1;
        bool isTransparent = _transparency.Length >= colors * 2; // it names the one colour that can't be seen
        for (int i = 0; i < 3; i++)
        {
            int sample = SampleAt(line, first + i % colors);
            pixel[i] = ToByte(sample);
            isTransparent = isTransparent && sample == BinaryPrimitives.ReadUInt16BigEndian(_transparency.AsSpan(i % colors * 2));
        }
        if (_hasAlpha)
            pixel[3] = _samples is 2 or 4 ? ToByte(SampleAt(line, first + colors)) : isTransparent ? (byte)0 : (byte)255;
    }

    private int SampleAt(ReadOnlySpan<byte> line, int index) => _depth switch
    {
        16 => BinaryPrimitives.ReadUInt16BigEndian(line[(index * 2)..]),
        8 => line[index],
        _ => line[index * _depth / 8] >> (8 - _depth - index * _depth % 8) & ((1 << _depth) - 1),
    };

    private byte ToByte(int sample) => (byte)(_depth == 16 ? sample >> 8 : sample * 255 / ((1 << _depth) - 1));

    private static void Require(bool condition, string what)
    {
        if (!condition)
            throw new InvalidDataException($"this is a picture {what}");
    }

    private readonly record struct Pass(int Left, int Top, int ColumnStep, int RowStep);
}
